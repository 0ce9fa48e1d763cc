using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>A shot that is seen all along its way, from the muzzle to where it has come, and fades soon.</summary>
public abstract class Trace(float life) : Visual
{
    [ZInject] readonly Clock clock = null!;
    Vector3? start;
    double begun;

    protected override void Enabled()
    {
        start = null;
        begun = clock.Scaled;
    }

    protected sealed override void Draw(Joint root)
    {
        var end = root.Place.Translation;
        float part = (float)(clock.Scaled - begun) / life;
        if (part < 1)
        {
            start ??= end;
            Draw(root, start.Value, end, part);
        }
    }

    /// <param name="part">Of its life, from 0 to 1.</param>
    protected abstract void Draw(Joint root, Vector3 from, Vector3 to, float part);

    /// <param name="mesh">One unit long, along z.</param>
    protected static void Stretch(Joint root, Mesh mesh, Vector3 from, Vector3 to, float width, Appearance look)
    {
        var way = to - from;
        if (way == Vector3.Zero) return;
        var place = Matrix4x4.CreateScale(width, width, way.Length()) * Matrix4x4.CreateFromQuaternion(Pose.Facing(way, Vector3.UnitY));
        place.Translation = from;
        root.List.Add(mesh, place, look);
    }
}
