/*
 * Ten plates stand in a circle, move inwards while they turn slowly, and lie over a disc and a
 * ring. Everything follows from part. Plate is public because WardMark draws it too.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>Tin plates close into a dome and settle on everyone below.</summary>
[Template("effect_ward")]
public sealed class Shields() : Effect(1.4f)
{
    const float radius = 2.2f;
    static readonly Vector3 tin = Rgb(0xDDE6F5), gold = Rgb(0xFFE27A);
    public static readonly Mesh Plate = new Shape().Plate(.1f, Team, (0, -.5f), (.36f, -.2f), (.42f, .36f), (0, .5f), (-.42f, .36f), (-.36f, -.2f)).Mesh();

    protected override void Draw(Joint root, float part)
    {
        Lay(root, Bits.Disc, radius, tin, .3f * MathF.Sin(part * MathF.PI));
        Lay(root, Bits.ThinRing, radius * Burst(Math.Min(1, part * 2)), gold, 1 - part);
        // close is done at part .45 and takes the circle from 2.75 to 2.09, tilt and flash to 0.
        // size grows during the first fifth and shrinks during the last quarter.
        float close = Burst(Math.Min(1, part * 2.2f)), size = .9f * MathF.Min(1, 5 * part) * MathF.Min(1, 4 - 4 * part);
        for (int i = 0; i < 10; i++)
        {
            float degrees = i * 36 + 25 * part;
            var at = Around(degrees, radius * (1.25f - .3f * close), .4f + .5f * MathF.Sin(part * MathF.PI));
            var look = root.Look with { Side = tin, Flash = .7f * (1 - close) };
            if (size > 0) (root.At(at.X, at.Y, at.Z, degrees, 12 * (1 - close), 0, size) with { Look = look }).Draw(Plate);
        }
    }
}
