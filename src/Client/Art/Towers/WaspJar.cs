/*
 * Draws a honey jar with a lid that lifts after a shot and two wasps circling it. Jar, lid and
 * wasp are separate meshes since each moves differently, and one wasp mesh serves for both
 * insects. All movement comes from m.Time and m.Shot.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A jar of honey and the wasps that won't leave it.</summary>
[Figure("wasp_jar")]
public sealed class WaspJar : TowerFigure
{
    static readonly Paint honey = new(Paint.Rgb(0xFFB52E), Glow: .35f, Stripe: .93f), glass = new(Paint.Rgb(0xFFF3C4), Glow: .3f);

    readonly Mesh jar = new Shape()
        .Lathe(10, (.3f, 0, honey.Shade(.8f)), (.38f, .06f, honey), (.38f, .4f, glass), (.37f, .48f, glass), (.28f, .56f, Brass), (.28f, .6f, Brass))
        .At(0, .14f, -.375f).Plate(.03f, Cream, (-.17f, 0), (.17f, 0), (.17f, .24f), (-.17f, .24f))
        .At(0, .26f, -.4f, pitch: -90).Lathe(6, (.1f, 0, IronDark), (.1f, .015f, IronDark))
        .At(0, .26f, -.415f, pitch: -90).Lathe(6, (.065f, 0, Team), (.065f, .015f, Team))
        .Settle(.3f, .5f).Mesh();

    readonly Mesh lid = new Shape()
        .Lathe(10, (.33f, 0, Team), (.34f, .1f, Team), (.3f, .13f, TeamDark), (.16f, .14f, Team))
        .At(.12f, .135f, .1f).Lathe(5, (.035f, 0, Ink), (.035f, .012f, Ink))
        .At(-.12f, .135f, .1f).Lathe(5, (.035f, 0, Ink), (.035f, .012f, Ink))
        .At(0, .135f, -.13f).Lathe(5, (.035f, 0, Ink), (.035f, .012f, Ink))
        .Mesh();

    readonly Mesh wasp = new Shape()
        .At(pitch: 90).Lathe(6, (.02f, -.15f, IronDark), (.07f, -.06f, Spark2), (.08f, 0, IronDark), (.07f, .06f, Spark2), (.03f, .13f, IronDark))
        .At(.09f, .06f, 0, roll: 20).Box(.16f, .012f, .09f, White).At(-.09f, .06f, 0, roll: -20).Box(.16f, .012f, .09f, White)
        .Mesh();

    /// <summary>
    /// Static fields are set before the first jar is created, so the wasp mesh can use this paint
    /// although it is declared further down.
    /// </summary>
    static readonly Paint Spark2 = 0xFFD23A;

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(jar);
        float open = Arc(m.Shot, .6f);
        body.At(y: .58f + .12f * open, pitch: 20 * open, roll: 2 * Wave(m.Time, 3)).Draw(lid);
        for (int i = 0; i < 2; i++)
        {
            // One wasp goes round at 140 degrees a second, the other at 90, so they keep passing
            // each other.
            float turn = m.Time * (140 - 50 * i) + i * 150;
            // The turn comes before the step of .48, which makes the step the radius of the
            // flight. The body lies along z, across that radius, so the wasp flies lengthwise.
            body.At(y: .62f + .16f * i + .07f * Wave(m.Time + i, .7f), yaw: turn).At(.48f, 0, 0, roll: 12 * Wave(m.Time, 4)).Draw(wasp);
        }
    }
}
