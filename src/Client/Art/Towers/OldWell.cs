/*
 * Draws a roofed stone well whose glow, bucket and rising drops move with m.Time alone. The meshes
 * are built once with the figure, the stonework by Well because it needs a loop, and Body places
 * them afresh on each call.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>An old well with amber at its bottom. It takes the colour of whoever stands beside it.</summary>
[Figure("old_well"), Figure("spring")]
public sealed class OldWell : TowerFigure
{
    readonly Mesh well = Well();

    readonly Mesh roof = new Shape()
        .Lathe(6, (.3f, 0, TeamDark), (.47f, -.05f, Team), (.47f, -.01f, TeamStriped), (.24f, .15f, TeamStriped), (.06f, .3f, Brass), (.05f, .38f, Brass))
        .Mesh();

    readonly Mesh bucket = new Shape()
        .Lathe(7, (.07f, 0, Wood), (.09f, .12f, Brass), (.09f, .15f, Wood), (.06f, .15f, Mana))
        .Rod(new(0, .14f, 0), new(0, .42f, 0), .012f, Cream, sides: 3)
        .Mesh();
    readonly Mesh glow = new Shape().Lathe(8, (.24f, 0, Mana), (.2f, .02f, Mana), (.1f, .03f, Mana.Shade(1.15f))).Mesh();
    readonly Mesh drop = new Shape().Lathe(5, (0, -.05f, Mana), (.045f, 0, Mana), (0, .09f, Mana)).Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(well);
        body.At(y: .17f + .015f * Wave(m.Time, .5f)).Draw(glow);
        body.At(0, .72f, .04f).Draw(roof);
        // The rope reaches .42 above the bucket, so at rest its end is at .72, over the beam at .6
        // and level with the roof's base. A longer swing could bring the loose end into view.
        body.At(.04f * Wave(m.Time, .3f), .3f + .08f * Wave(m.Time, .15f), -.02f).Draw(bucket);
        for (int i = 0; i < 2; i++)
        {
            // The two drops are half a life apart, at x -.16 and .16, and each rises from .2 to .6
            // in two seconds. They have no size at either end, so the restart is not seen.
            float age = (m.Time * .5f + i * .5f) % 1;
            body.At(.16f * (i * 2 - 1), .2f + .4f * age, -.12f, scale: MathF.Sin(age * MathF.PI)).Draw(drop);
        }
    }

    static Mesh Well()
    {
        var well = new Shape().Lathe(8, (.38f, 0, StoneDark), (.35f, .2f, StoneDark), (.27f, .2f, IronDark), (.25f, .08f, Ink));
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            // Eight stones stand 45 degrees apart, each turned to its own angle. The even count
            // lets the two shades alternate all the way round.
            well.At(.335f * sin, .17f, .335f * cos, yaw: i * 45).Box(.25f, .11f, .15f, i % 2 == 0 ? Stone : Stone.Shade(.88f), .025f);
        }
        // At() with no values returns to the origin, since the beam's ends are given in the well's
        // own coordinates and not from the last post.
        return well.At(.33f, .2f).Box(.07f, .54f, .09f, Wood, .015f).At(-.33f, .2f).Box(.07f, .54f, .09f, Wood, .015f)
            .At().Rod(new(-.38f, .6f, 0), new(.38f, .6f, 0), .035f, WoodLight).Settle(.3f).Mesh();
    }
}
