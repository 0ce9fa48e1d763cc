/*
 * Draws a basket whose pincushion lid lifts when it shoots. Body takes one opening value from
 * m.Shot for both the lift and the tilt, and hangs the needle on the lid's joint so that it goes
 * along. Basket, cushion and needle are separate meshes because they move apart.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A woven basket with a pincushion for a lid, a reel of thread and a needle like a mast.</summary>
[Figure("sewing_basket")]
public sealed class SewingBasket : TowerFigure
{
    static readonly Paint straw = (Paint)0xE2AE62 with { Stripe = .84f }, rim = 0xB97A3E;

    readonly Mesh basket = new Shape()
        .Lathe(12,
            (.29f, 0, straw), (.36f, .12f, straw.Shade(.9f)), (.39f, .24f, straw), (.41f, .34f, rim),
            (.44f, .36f, rim), (.44f, .42f, rim), (.36f, .42f, Ink))
        .At(.37f, 0, -.25f, yaw: 20)
        .Lathe(8,
            (.13f, 0, WoodLight), (.13f, .04f, Team), (.1f, .05f, Team),
            (.1f, .2f, WoodLight), (.13f, .21f, WoodLight), (.13f, .25f, Wood))
        .Settle(.3f, .8f).Mesh();

    readonly Mesh cushion = Cushion();

    readonly Mesh needle = new Shape()
        .Rod(new(0, 0, 0), new(0, .62f, 0), .03f, White, .022f, 4).At(0, .66f).Hoop(6, .05f, .02f, .03f, White)
        .At(0, .62f, 0, pitch: 90).Hoop(6, .07f, .03f, .03f, White)
        .At().Tube(4, .018f, .014f, TeamDark, new(0, .64f, 0), new(.12f, .5f, .02f), new(.2f, .26f, -.04f), new(.3f, .2f, -.12f), new(.36f, .02f, -.26f))
        .Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(basket);
        float open = Arc(m.Shot, .6f);
        // At rest the lid's foot, .3 wide, dips .02 into the rim's opening of .36, while its belly
        // of .38 is too wide to follow. The basket therefore looks closed.
        var lid = body.At(y: .4f + .14f * open, pitch: 14 * open, scale: 1 + .015f * Wave(m.Time, .4f)).Draw(cushion);
        lid.At(-.1f, .18f, .05f, roll: 24 + 3 * Wave(m.Time, .6f), pitch: 10).Draw(needle);
    }

    static Mesh Cushion()
    {
        var cushion = new Shape()
            .Lathe(8,
                (.3f, 0, TeamDark), (.38f, .07f, TeamStriped), (.34f, .18f, TeamStriped),
                (.18f, .26f, TeamStriped), (.04f, .27f, Brass));
        ReadOnlySpan<uint> heads = [0xFFF0D2, 0xFFE27A, 0x85FF66, 0xFFC9DC, 0xFFFFFF];
        // The count must not pass the number of heads, or the index fails.
        for (int i = 0; i < 5; i++)
        {
            // Steps of 1.3 radians do not quite divide the circle: four gaps are 1.3 and the last
            // is about 1.08, so the pins look stuck in by hand. Each leans outward, from .2 to
            // .27.
            var (sin, cos) = MathF.SinCos(i * 1.3f + 1.7f);
            cushion.At().Rod(new(.2f * sin, .2f, .2f * cos), new(.27f * sin, .38f, .27f * cos), .012f, Iron)
                .At(.275f * sin, .39f, .275f * cos).Ball(.045f, heads[i]);
        }
        return cushion.Mesh();
    }
}
