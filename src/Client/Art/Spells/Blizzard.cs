/*
 * Draws a snow globe from fixed meshes and moves only its sixteen flakes, whose places Pose works
 * out from the time alone, so no state is kept between frames.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

/// <summary>A snow globe, just shaken.</summary>
[Figure("blizzard")]
public sealed class Blizzard : Figure
{
    readonly Mesh foot = new Shape().Lathe(10, (.4f, 0, WoodDark), (.42f, .08f, Wood), (.33f, .16f, Team), (.33f, .22f, Brass), (.29f, .23f, White)).Mesh();
    readonly Mesh glass = new Shape().Ball(.44f, new Paint(Paint.Rgb(0xBFEAFF), Glow: .8f), 1).Mesh();
    readonly Mesh gloss = new Shape().At(-.17f, .2f, -.34f, roll: 30).Box(.07f, .18f, .02f, White with { Glow = 1 }, .01f).Mesh(false);
    readonly Mesh inside = new Shape()
        .Lathe(9, (.3f, 0, White), (.26f, .07f, White), (.1f, .12f, White))
        .At(-.07f, .08f, .04f).Skin(6, (.17f, .04f, PineDark), (.2f, .06f, Pine), (.05f, .26f, Pine))
        .Skin(6, (.11f, .2f, PineDark), (.15f, .22f, White), (0, .46f, White))
        .At(.13f, .08f, -.06f, yaw: 20).Box(.15f, .11f, .13f, Cream).At(.13f, .19f, -.06f, yaw: 20).Plate(.17f, Team, (-.11f, 0), (.11f, 0), (0, .1f))
        .Mesh();
    readonly Mesh flake = new Shape().Ball(.022f, White with { Glow = 1 }).Mesh(false);

    public override void Pose(Joint root, Motion m)
    {
        root.Draw(foot);
        root.At(y: .22f).Draw(inside);
        for (int i = 0; i < 16; i++)
        {
            // Despite its name, fall is the height: it sinks from 1 to 0 in about 4.5 seconds and
            // starts again at the top. The share of i spreads the flakes over the height.
            float fall = 1 - (m.Time * .22f + i * .131f) % 1, turn = i * 2.4f + m.Time * .5f;
            // Follows the round glass: widest at half height, up to .33, and less than half of
            // that at both ends. i % 4 spreads the flakes from near the middle to the outside.
            float far = .33f * MathF.Sin(MathF.PI * (.15f + .7f * fall)) * (.45f + .55f * (i % 4) / 3f);
            root.At(far * MathF.Sin(turn), .3f + .6f * fall, far * MathF.Cos(turn)).Draw(flake);
        }
        (root.At(y: .56f) with { Look = root.Look with { Matter = Matter.Glow, Alpha = .3f } }).Draw(glass);
        root.At(y: .56f).Draw(gloss);
    }
}
