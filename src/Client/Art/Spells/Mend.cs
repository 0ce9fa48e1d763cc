/*
 * Draws a swaying glue bottle beside its puddle, with one drop that falls from the nozzle over and
 * over; the drop hangs on the bottle's joint, so it starts at the tip however the bottle leans.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

/// <summary>A bottle of green glue that has dripped already.</summary>
[Figure("mend")]
public sealed class Mend : Figure
{
    static readonly Paint glue = Leaf with { Glow = .45f }, bright = Leaf with { Glow = .75f };

    readonly Mesh bottle = new Shape()
        .Lathe(10,
            (.28f, 0, glue.Shade(.8f)), (.33f, .07f, glue), (.33f, .42f, glue), (.2f, .56f, White), (.15f, .57f, White),
            (.13f, .64f, Team), (.09f, .8f, Team), (.035f, .94f, bright), (.02f, .98f, bright))
        .At(0, .14f).Hoop(10, .345f, .03f, .24f, Cream)
        .At(0, .18f, -.35f).Box(.07f, .16f, .02f, Team).At(0, .225f, -.35f).Box(.18f, .065f, .021f, Team)
        .Mesh();

    readonly Mesh puddle = new Shape()
        .At(-.22f, 0, -.24f).Lathe(9, (.25f, 0, glue), (.22f, .035f, bright), (.1f, .045f, bright))
        .At(-.42f, 0, -.08f).Lathe(7, (.1f, 0, glue), (.08f, .03f, bright))
        .Mesh();

    readonly Mesh drop = new Shape().Lathe(6, (0, -.05f, bright), (.045f, 0, bright), (0, .09f, bright)).Mesh();

    public override void Pose(Joint root, Motion m)
    {
        root.Draw(puddle);
        var held = root.At(.08f, .02f, .04f, roll: -7 + 3 * Wave(m.Time, .4f)).Draw(bottle);
        // Runs from 0 to 1 in 1.25 seconds, then starts again.
        float fall = m.Time * .8f % 1;
        // The square makes the drop speed up: from .98 it is at .83 after half the time and at .38
        // in the end, shrunk to half its size.
        held.At(.02f - .1f * fall, .98f - .6f * fall * fall, -.05f - .3f * fall, scale: 1 - .5f * fall).Draw(drop);
    }
}
