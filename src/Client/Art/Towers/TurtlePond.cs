/*
 * Draws a pond with a turtle that bobs in it and rises higher after a shot. Pond builds all that
 * stands still; shell, head and ripple are meshes of their own because Body moves them. The head
 * hangs from the shell's joint and follows its rise and turn.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A pond in a ring of stones, with a shell in it that comes up for air.</summary>
[Figure("turtle_pond")]
public sealed class TurtlePond : TowerFigure
{
    static readonly Paint water = new(Paint.Rgb(0x5CCBD6), Glow: .35f), deep = new(Paint.Rgb(0x3FA6C0), Glow: .3f), reed = 0x5FA14E, leaf = 0x83D070;

    readonly Mesh pond = Pond();
    readonly Mesh shell = new Shape().Lathe(8, (.26f, 0, Brass), (.27f, .05f, TeamStriped), (.21f, .17f, TeamStriped), (.09f, .25f, Team)).Mesh();
    readonly Mesh head = new Shape().Ball(.1f, Units.Turtle.Skin, 1).At(.045f, .04f, -.08f).Ball(.022f, Ink).At(-.045f, .04f, -.08f).Ball(.022f, Ink).Mesh();
    readonly Mesh ripple = new Shape().Hoop(12, 1, .12f, .005f, new Paint(Paint.Rgb(0xE2FAF0), Glow: .6f)).Mesh(false);

    public override float Height => 1.05f;

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(pond);
        float rise = .04f * Wave(m.Time, .3f) + .22f * Arc(m.Shot, .8f);
        body.At(0, .13f + rise, .03f, yaw: 14 * Wave(m.Time, .11f)).Draw(shell).At(0, .07f, -.3f).Draw(head);
        float ring = m.Time * .4f % 1;
        // The hoop has a radius of 1, so the scale is the ripple's radius: from .28, just outside
        // the shell, to .38, just inside the stones' circle of .4. Its height of .185 keeps it
        // above the water at .175.
        body.At(0, .185f, .03f, scale: .28f + .1f * ring).Draw(ripple);
    }

    static Mesh Pond()
    {
        var pond = new Shape().Lathe(10, (.4f, .02f, deep), (.4f, .17f, water), (.2f, .175f, deep));
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            var paint = (i % 3) switch { 0 => Team, 1 => Stone, _ => StoneDark };
            // Paint and height both go by i % 3, and nine stones hold that pattern three times, so
            // it closes without a break. The extra 15 degrees set each stone askew.
            pond.At(.4f * sin, .1f, .4f * cos, yaw: i * 40 + 15).Box(.24f, .13f + .05f * (i % 3), .17f, paint, .04f);
        }
        for (int i = 0; i < 3; i++)
        {
            // Reeds get lower and lean further out: the tips are at .62, .51 and .4. The dark
            // heads below follow with their own numbers, starting .06, .05 and .04 under the tips,
            // so change both together.
            Vector3 foot = new(.24f + .05f * i, .15f, .2f - .04f * i), tip = new(.27f + .08f * i, .62f - .11f * i, .26f);
            pond.At().Rod(foot, tip, .016f, reed)
                .At(.265f + .078f * i, .56f - .1f * i, .255f).Lathe(5, (.035f, 0, WoodDark), (.035f, .16f, WoodDark));
        }
        return pond.At(-.26f, .17f, -.14f).Lathe(7, (.11f, 0, leaf), (.11f, .015f, leaf))
            .At(-.25f, .2f, -.13f).Ball(.045f, Blossom, 0, .7f)
            .Settle(.15f, .6f)
            .Mesh();
    }
}
