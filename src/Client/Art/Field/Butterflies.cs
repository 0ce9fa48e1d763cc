/*
 * Draws six butterflies, each placed from the clock and its index alone, out of one shared wing
 * mesh.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Field;

/// <summary>They cross the field in curves and mind nobody.</summary>
public sealed class Butterflies : Visual
{
    const int count = 6;
    static readonly Mesh wing = new Shape().Plate(.01f, Team, (0, -.02f), (.1f, -.07f), (.13f, .06f), (.05f, .08f), (0, .03f)).Mesh(false);
    static readonly Vector3[] colors = [Paint.Rgb(0xFFF0D2).AsVector3(), Paint.Rgb(0xFFC9DC).AsVector3(), Paint.Rgb(0xE9DDFF).AsVector3()];

    [ZInject] readonly Clock clock = null!;

    protected override void Draw(Joint root)
    {
        // The remainder is taken as a double, before the cast, so that a long match leaves float
        // enough precision for the fast wing beat.
        float time = (float)(clock.Scaled % 3600);
        for (int i = 0; i < count; i++)
        {
            float way = time * .11f + i * 2.1f;
            // X stays within -.3 and 11.3 and z within .5 and 16.5, whatever the size of the
            // terrain.
            Vector3 Place(float at) => new(5.5f + 5.8f * MathF.Sin(at * 1.3f + i), .8f + .25f * MathF.Sin(at * 9), 8.5f + 8 * MathF.Sin(at + i * 1.7f));
            // The difference to a point slightly further along the same curve gives the heading.
            Vector3 here = Place(way), ahead = Place(way + .02f) - here;
            float beat = 55 * MathF.Sin(time * 16 + i), yaw = float.RadiansToDegrees(MathF.Atan2(ahead.X, ahead.Z));
            var body = root.At(here.X, here.Y, here.Z, yaw) with { Look = new(colors[i % colors.Length]) };
            body.At(roll: beat, pitch: 90).Draw(wing);
            body.At(yaw: 180, roll: beat, pitch: -90).Draw(wing);
        }
    }
}
