/*
 * Draws a stone kiln with a fire in its mouth, a boulder on top and smoke over its chimney. The
 * kiln is one still mesh, built stone by stone in Kiln. Body moves the rest: a single push value
 * from m.Shot swells the fire while it sinks the boulder into the kiln, and the smoke runs on
 * m.Time only.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A kiln on which the next boulder grows.</summary>
[Figure("brute_works")]
public sealed class BruteWorks : TowerFigure
{
    static readonly Paint glow = new(Paint.Rgb(0xFF8A2A), Glow: .9f), heart = new(Paint.Rgb(0xFFD36A), Glow: 1);

    readonly Mesh kiln = Kiln();
    readonly Mesh fire = new Shape()
        .Plate(.03f, glow, (-.17f, 0), (.17f, 0), (.15f, .18f), (0, .27f), (-.15f, .18f))
        .At(z: -.02f).Plate(.03f, heart, (-.1f, 0), (.1f, 0), (.07f, .1f), (0, .16f), (-.07f, .1f))
        .Mesh();
    readonly Mesh boulder = new Shape().Ball(.2f, Units.Brute.Stone, 1).At(0, -.05f).Hoop(8, .215f, .05f, .1f, Team).Mesh();
    readonly Mesh smoke = new Shape().Ball(1, StoneDark, 1).Mesh();

    protected override void Body(Joint body, Motion m)
    {
        float push = Arc(m.Shot, .9f);
        body.Draw(kiln);
        body.At(0, .04f, -.37f, scale: 1 + .06f * Wave(m.Time, 1.3f) + .25f * push).Draw(fire);
        // The next brute grows on top of the kiln.
        body.At(-.06f, .66f + .015f * Wave(m.Time, .6f) - .3f * push, -.02f, yaw: m.Time * 12).Draw(boulder);
        for (int i = 0; i < 3; i++)
        {
            // The three puffs are a third of a cycle apart, and % 1 starts them again. The time
            // must not be negative, or age would be too.
            float age = (m.Time * .35f + i / 3f) % 1;
            // The ball has radius 1, so scale is the puff's radius. The sine makes it 0 at both
            // ends of age, which hides the jump back to the chimney; at age .5 it is .095.
            body.At(.27f + .06f * Wave(age + i * .3f, .7f), .92f + .42f * age, .22f, scale: (.06f + .07f * age) * MathF.Sin(age * MathF.PI)).Draw(smoke);
        }
    }

    static Mesh Kiln()
    {
        var kiln = new Shape().Lathe(8, (.4f, 0, IronDark), (.35f, .4f, IronDark), (.24f, .56f, Ink));
        for (int i = 0; i < 13; i++)
        {
            bool low = i < 8;
            float turn = low ? (i + .5f) * MathF.Tau / 8 : (i - 8 + .2f) * MathF.Tau / 5;
            var (sin, cos) = MathF.SinCos(turn);
            // Stones 3 and 4 stand at 157.5 and 202.5 degrees, where the cosine is about -.92.
            // Leaving them out frees the front for the arch and the fire.
            if (low && cos < -.9f) continue;
            float far = low ? .34f : .23f, y = low ? .13f : .4f, size = low ? .19f : .18f;
            var paint = i % 3 == 1 ? Units.Brute.Stone.Shade(.86f) : Units.Brute.Stone;
            kiln.At(far * sin, y, far * cos, yaw: i * 75, pitch: i * 31).Ball(size, paint);
        }
        return kiln
            .At(0, .3f).Hoop(8, .44f, .05f, .09f, Team)
            .At(0, .0f, -.36f)
            .Plate(.1f, Stone,
                (-.25f, 0), (-.17f, 0), (-.15f, .2f), (0, .29f), (.15f, .2f),
                (.17f, 0), (.25f, 0), (.23f, .26f), (0, .4f), (-.23f, .26f))
            .At(.27f, .3f, .22f).Lathe(6, (.12f, 0, Iron), (.1f, .5f, Iron), (.13f, .51f, Team), (.13f, .6f, Team), (.08f, .6f, Ink))
            .Settle(.3f).Mesh();
    }
}
