using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A top that spins through a crowd, with two blades at its waist.</summary>
[Figure("top")]
public sealed class Top : UnitFigure
{
    readonly Mesh top = new Shape()
        .Lathe(10,
            (.015f, 0, Brass), (.045f, .08f, Brass), (.2f, .19f, Team), (.29f, .29f, Cream), (.3f, .35f, Team),
            (.22f, .45f, Cream), (.15f, .48f, Team), (.06f, .52f, Brass), (.05f, .6f, Brass))
        // Without marks nobody would see it spin.
        .At(.3f, .3f, 0, pitch: 90, roll: -90).Plate(.03f, White, (-.07f, 0), (.07f, 0), (.1f, .12f), (-.06f, .16f))
        .At(-.3f, .3f, 0, pitch: 90, roll: 90).Plate(.03f, White, (-.07f, 0), (.07f, 0), (.1f, .12f), (-.06f, .16f))
        .At(.16f, .44f, .04f).Ball(.045f, Spark).At(-.16f, .44f, -.04f).Ball(.045f, Spark)
        .Mesh();

    readonly Mesh whirl = new Shape().Hoop(12, 1, .09f, .01f, White with { Glow = 1 }).Mesh(false);

    public override float Height => .85f;
    public override Vector3 Hit => new(0, .3f, 0);

    protected override void Body(Joint root, Motion m)
    {
        float strike = Kick(m.Shot, .5f), dying = Math.Clamp(m.Dead * 2, 0, 1);
        // The top wobbles in a small circle, and leans ahead when it walks.
        float swayX = Wave(m.Time, .9f), swayZ = Wave(m.Time + .28f, .9f);
        var spin = root.At(.03f * swayX, 0, .03f * swayZ, pitch: 7 * swayX + 9 * m.Walk, roll: 7 * swayZ);
        spin.At(yaw: m.Dead < 0 ? m.Time * 620 : -300 * dying * (2 - dying), scale: 1 + .1f * strike).Draw(top);
        if (strike > .05f) spin.At(y: .3f, scale: .3f + .4f * (1 - strike)).Stretch(1, strike, 1).Draw(whirl);
        Wind(spin.At(y: .56f, scale: .85f), m, 620);
    }
}
