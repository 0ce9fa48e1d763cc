/*
 * Builds a crossbow tower from meshes made once per instance and poses them whenever Body runs.
 * The trunk is drawn on the body joint and does not turn. The bow hangs on a joint turned by
 * m.Aim, and the arrow on a joint below that, so aim and recoil reach both.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A crossbow on a high platform.</summary>
[Figure("archer")]
public sealed class Archer : TowerFigure
{
    /// <summary>
    /// Battlements adds to the shape it is given and hands it back, so Settle and Mesh work on the
    /// trunk with its blocks already in place.
    /// </summary>
    readonly Mesh trunk = Battlements(new Shape()
        .Lathe(8, (.34f, 0, Wood), (.25f, .5f, WoodDark), (.38f, .58f, Team), (.42f, .7f, Cream), (.35f, .7f, WoodDark), (.34f, .62f, WoodLight))
        .At(0, .04f, -.315f, pitch: 10).Plate(.05f, IronDark, (-.09f, 0), (.09f, 0), (.09f, .2f), (0, .28f), (-.09f, .2f)))
        .Settle().Mesh();

    readonly Mesh bow = new Shape()
        .Lathe(6, (.1f, 0, Iron), (.07f, .12f, Brass))
        .At(0, .12f, -.02f).Box(.13f, .1f, .66f, WoodDark, .02f)
        .At(0, .18f, .26f).Box(.2f, .1f, .1f, Brass, .02f)
        .At().Rod(new(.06f, .22f, .27f), new(.3f, .22f, .22f), .055f, Team).Rod(new(.3f, .22f, .22f), new(.5f, .22f, -.02f), .05f, Team, .03f)
        .Rod(new(-.06f, .22f, .27f), new(-.3f, .22f, .22f), .055f, Team).Rod(new(-.3f, .22f, .22f), new(-.5f, .22f, -.02f), .05f, Team, .03f)
        .Mesh();

    readonly Mesh arrow = new Shape()
        .Rod(new(0, 0, -.34f), new(0, 0, .3f), .028f, Cream).Rod(new(0, 0, .28f), new(0, 0, .52f), .075f, Brass, 0, 4)
        .At(0, 0, -.3f).Box(.14f, .02f, .12f, Team)
        .Mesh();

    public override Vector3 Muzzle => new(0, 1, .4f);

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(trunk);
        var head = body.At(y: .64f, yaw: m.Aim, pitch: -12 * Kick(m.Shot)).Draw(bow);
        // The bow stays empty until m.Shot passes .5.
        if (m.Shot > .5f) head.At(y: .27f, z: .02f).Draw(arrow);
    }

    static Shape Battlements(Shape shape)
    {
        for (int i = 0; i < 4; i++)
        {
            // The half step gives 45, 135, 225 and 315 degrees. The yaw 45 + i * 90 repeats that
            // angle, so a block faces outward.
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.PI / 2);
            shape.At(.37f * sin, .66f, .37f * cos, 45 + i * 90).Box(.2f, .16f, .1f, Cream, .025f);
        }
        return shape;
    }
}
