/*
 * Draws a balloon with its basket, bomb and winding key. UnitFigure.Pose handles size, fall and
 * whirl and then calls Body, which adds the sway and lets the ball collapse. All parts hang from
 * one craft joint and so tilt together.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A striped ball of cloth that carries a basket of bombs.</summary>
[Figure("balloon")]
public sealed class Balloon : UnitFigure
{
    readonly Mesh ball = Ball().Mesh();
    readonly Mesh basket = Basket().Mesh();
    readonly Mesh bomb = new Shape().Ball(.08f, IronDark, 1).At(0, .07f).Lathe(5, (.025f, 0, Brass), (.02f, .05f, Spark)).Mesh();

    public override float Height => 1.35f;
    public override Vector3 Muzzle => new(0, -.1f, 0);
    public override Vector3 Hit => new(0, .3f, 0);
    protected override float Soles => .1f;
    /// <summary>
    /// Selects the flyer's death in UnitFigure.Pose: it sinks from flying to walking height while
    /// it turns, instead of toppling.
    /// </summary>
    protected override bool Flies => true;

    /// <summary>
    /// Leaves the place at the hoop, .8 up, so a caller who adds parts must call At first.
    /// </summary>
    public static Shape Ball() => new Shape()
        .At(0, .44f)
        .Lathe(10,
            (.08f, 0, Brass), (.22f, .1f, TeamStriped), (.37f, .28f, TeamStriped), (.4f, .42f, TeamStriped),
            (.34f, .58f, TeamStriped), (.17f, .7f, Cream), (.06f, .73f, Brass))
        .At(0, .8f).Hoop(10, .415f, .06f, .07f, Cream);

    public static Shape Basket()
    {
        var basket = new Shape()
            .Box(.27f, .17f, .27f, Wood, .02f)
            .At(0, .15f).Box(.32f, .05f, .32f, WoodLight, .015f)
            .At(0, .2f).Box(.22f, .01f, .22f, Ink)
            .At();
        for (int i = 0; i < 4; i++)
        {
            // Runs through the corners (-1, -1), (1, -1), (-1, 1) and (1, 1). The ropes spread
            // toward the top and end just within the cloth. They need the At() above, as their
            // ends are given from the basket's origin.
            int x = i % 2 * 2 - 1, z = i / 2 * 2 - 1;
            basket.Rod(new(.13f * x, .18f, .13f * z), new(.16f * x, .56f, .16f * z), .013f, Cream, sides: 3);
        }
        return basket;
    }

    protected override void Body(Joint root, Motion m)
    {
        // A dead balloon deflates.
        float leak = Math.Clamp(m.Dead * 1.6f, 0, 1), sway = Wave(m.Time, .25f);
        var craft = root.At(y: .04f * Wave(m.Time, .4f), roll: 4 * sway, pitch: 7 * m.Walk, scale: .82f).Draw(basket);
        // The squash is measured from the craft's origin and would pull the ball down onto the
        // basket. The lift of .1 keeps its foot at .32, clear of the rim at .2.
        craft.At(y: .1f * leak).Stretch(1 + .2f * leak, 1 - .5f * leak, 1 + .2f * leak).Draw(ball);
        // The bomb is gone for .6 after a shot, then the next one lies ready.
        if (m.Shot > .6f) craft.At(0, .22f, 0).Draw(bomb);
        Wind(craft.At(0, .1f, -.16f, pitch: -90, scale: .9f), m, 300);
    }
}
