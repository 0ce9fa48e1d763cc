/*
 * Draws one shared mesh that bobs and spins by scaled time, in a paler tone of its side's colour.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>A drop of energy in a brass ring, on its way to a tower.</summary>
public sealed class Parcel : Visual
{
    [ZInject] readonly Clock clock = null!;
    static readonly Mesh mesh = new Shape()
        .At(y: .2f).Lathe(6, (0, -.16f, TeamGlow), (.13f, 0, TeamGlow), (0, .16f, TeamGlow)).At(y: .18f).Hoop(8, .17f, .03f, .04f, Brass).Mesh();

    protected override void Draw(Joint root)
    {
        // The remainder is taken as a double, which keeps the float fine in a long match; 360
        // seconds make 200 whole turns of yaw.
        float time = (float)(clock.Scaled % 360);
        var place = root.At(y: .04f * MathF.Sin(time * 6), yaw: time * 200, scale: 1.4f);
        var lighter = root.Look with { Side = Vector3.Lerp(root.Look.Side, Vector3.One, .25f) };
        (place with { Look = lighter }).Draw(mesh);
    }
}
