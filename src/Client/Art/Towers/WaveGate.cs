/*
 * Draws a standing frame with two doors and a whirl between them. After a shot the same Arc opens
 * the doors wider and enlarges the whirl, so the two stay in time.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>The door of a toy cupboard that stands by itself, with a whirl behind it.</summary>
[Figure("tower_666_wave")]
public sealed class WaveGate : TowerFigure
{
    static readonly Paint dark = new(Paint.Rgb(0x3A2A63), Glow: .5f);

    readonly Mesh frame = new Shape()
        .At(.36f).Box(.14f, .86f, .2f, WoodDark, .02f).At(-.36f).Box(.14f, .86f, .2f, WoodDark, .02f)
        .At(0, .84f).Box(.92f, .14f, .24f, Wood, .03f).At(0, .96f).Plate(.16f, Team, (-.4f, 0), (.4f, 0), (.2f, .16f), (-.2f, .16f))
        .At(0, 0, .04f).Plate(.05f, dark, (-.3f, 0), (.3f, 0), (.3f, .86f), (-.3f, .86f))
        .Settle().Mesh();

    /// <summary>
    /// Built from x 0 to .3, with its edge on the origin, so that a yaw swings it on its hinge.
    /// </summary>
    readonly Mesh door = new Shape()
        .At(.15f).Box(.3f, .82f, .05f, Team, .015f)
        .At(.15f, .1f, -.03f).Box(.2f, .28f, .02f, TeamDark)
        .At(.15f, .46f, -.03f).Box(.2f, .28f, .02f, TeamDark)
        .At(.26f, .42f, -.05f).Ball(.035f, Brass)
        .Mesh();

    readonly Mesh whirl = new Shape()
        .Tube(4, .03f, .008f, TeamGlow,
            new(0, 0, 0), new(.07f, .03f, 0), new(.08f, .12f, 0), new(-.02f, .18f, 0),
            new(-.15f, .12f, 0), new(-.18f, -.03f, 0), new(-.08f, -.19f, 0), new(.1f, -.22f, 0))
        .Mesh();

    protected override void Body(Joint body, Motion m)
    {
        // The doors stand ajar at .35, which is about 37 degrees, and sway a little round that.
        float open = .35f + .08f * Wave(m.Time, .3f) + .6f * Arc(m.Shot, 1.2f);
        body.Draw(frame);
        body.At(0, .42f, -.01f, roll: m.Time * -140, scale: 1.15f + .3f * Arc(m.Shot, 1.2f)).Draw(whirl);
        body.At(-.3f, .02f, -.08f, yaw: 105 * open).Draw(door);
        // The same mesh serves on the right, turned by 180 to reach back toward the middle. Taking
        // the angle away from 180 makes it swing to the -z side like the left one; at open 0 the
        // two would meet.
        body.At(.3f, .02f, -.08f, yaw: 180 - 105 * open).Draw(door);
    }
}
