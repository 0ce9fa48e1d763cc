/*
 * Draws a ringed rod with a pulsing ball and two sparks. The sparks hang from the ball's joint, so
 * they swell with it when m.Shot gives a kick.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>Rings around a rod with a ball of lightning on top. It hums.</summary>
[Figure("storm_coil")]
public sealed class StormCoil : TowerFigure
{
    readonly Mesh coil = new Shape()
        .Lathe(8, (.36f, 0, Iron), (.3f, .1f, IronDark), (.14f, .1f, IronDark), (.12f, .9f, Iron))
        .At(0, .16f).Lathe(10, (.34f, 0, Team), (.34f, .11f, Team)).At(0, .36f).Lathe(10, (.29f, 0, Brass), (.29f, .1f, Brass))
        .At(0, .54f).Lathe(10, (.24f, 0, Team), (.24f, .1f, Team)).At(0, .71f).Lathe(10, (.19f, 0, Brass), (.19f, .09f, Brass)).Mesh();

    readonly Mesh ball = new Shape().Ball(.21f, Spark with { Glow = .6f }, 1).Mesh();
    readonly Mesh arc = new Shape().Tube(4, .034f, .008f, Spark, new(.12f, .04f, 0), new(.34f, -.1f, .03f), new(.3f, -.3f, -.03f), new(.46f, -.5f, 0)).Mesh();

    public override float Height => 1.6f;
    public override Vector3 Muzzle => new(0, 1.1f, 0);

    protected override void Body(Joint body, Motion m)
    {
        float kick = Kick(m.Shot, .5f);
        body.Draw(coil);
        var top = body.At(y: 1.02f, scale: 1 + .04f * Wave(m.Time, 6) + .45f * kick).Draw(ball);
        // The sparks jump to another place eight times a second.
        int jump = (int)(m.Time * 8);
        // 137 degrees a jump scatters the places without any random numbers. At time 1, jump is 8:
        // the yaws come to 16 and 176 degrees, the scales to 1.05 and .75. The product with .3f is
        // a float, so the division by 2 keeps its fraction.
        for (int i = 0; i < 2; i++) top.At(yaw: jump * 137 + i * 160, scale: .75f + .3f * ((jump + i) % 3) / 2).Draw(arc);
    }
}
