/*
 * Draws a flying body turned along its way and, if it has a trail mesh, bits at its earlier
 * places. Enabled forgets the old flight, Tick notes positions by scaled time, and Draw reads
 * them, newest first.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>Something that flies, points ahead and leaves a trail of bits where it has been.</summary>
/// <param name="body">Looks along z.</param>
/// <param name="trail">Null for what leaves none.</param>
/// <param name="spin">Degrees a second about its way.</param>
public abstract class Shot(Mesh body, Mesh? trail, uint color, float spin = 0) : Visual, ITickable
{
    const int length = 8;
    const float step = 1 / 45f;

    [ZInject] readonly Clock clock = null!;
    readonly Vector3 tint = Paint.Rgb(color).AsVector3();
    readonly Vector3[] places = new Vector3[length];
    double noted;
    int count;

    protected override void Enabled()
    {
        count = 0;
        noted = clock.Scaled;
    }

    public void Tick()
    {
        if (clock.Scaled < noted) return;
        // Notes keep at least a step apart on the whole, and after a long gap the time jumps to
        // now, so no backlog of notes follows.
        noted = Math.Max(noted + step, clock.Scaled);
        // Moves the notes one back and drops the oldest; CopyTo copes with the overlap.
        places.AsSpan(0, length - 1).CopyTo(places.AsSpan(1));
        places[0] = Object.Pose.Position;
        count = Math.Min(count + 1, length);
    }

    protected override void Draw(Joint root)
    {
        // places[0] may be the present place and give no direction, so the note before it is used.
        var way = count > 1 ? root.Place.Translation - places[1] : Object.Pose.Forward;
        float yaw = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        float pitch = -float.RadiansToDegrees(MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()));
        var at = root.Place.Translation;
        root.List.Add(body, Shape.Place(at.X, at.Y, at.Z, yaw, pitch, (float)(clock.Scaled * spin % 360)), root.Look with { Side = tint });
        for (int i = 1; trail != null && i < count; i++)
        {
            float size = .11f * (1 - i / (float)length);
            var place = Shape.Place(places[i].X, places[i].Y, places[i].Z, i * 77, i * 50, 0, size);
            root.List.Add(trail, place, root.Look with { Side = tint, Outline = .5f });
        }
    }
}
