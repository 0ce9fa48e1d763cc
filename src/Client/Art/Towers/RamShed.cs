/*
 * Draws a shed whose fleece and horns jerk when it shoots. Body turns m.Shot into a single push
 * that drives both, so they move together; the shed itself stays still.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A shed under a fleece, with the horns of its tenants over the door.</summary>
[Figure("ram_shed")]
public sealed class RamShed : TowerFigure
{
    readonly Mesh shed = new Shape()
        .Box(.7f, .46f, .6f, Team, .03f)
        .At(0, 0, -.3f).Plate(.05f, WoodDark, (-.2f, 0), (.2f, 0), (.2f, .3f), (-.2f, .3f))
        .At(0, .02f, -.33f).Plate(.03f, Ink, (-.15f, 0), (.15f, 0), (.15f, .24f), (-.15f, .24f))
        .At(.33f, 0, -.3f).Box(.09f, .5f, .09f, Wood, .015f).At(-.33f, 0, -.3f).Box(.09f, .5f, .09f, Wood, .015f)
        .Settle().Mesh();

    readonly Mesh fleece = Fleece();

    /// <summary>
    /// The curves of the horns come from Units.Ram, so a change to them there changes this shed as
    /// well.
    /// </summary>
    readonly Mesh horns = new Shape()
        .Tube(6, .085f, .02f, BrassDark, Units.Ram.Horn(1)).Tube(6, .085f, .02f, BrassDark, Units.Ram.Horn(-1))
        .At(0, -.12f, -.02f).Plate(.08f, WoodLight, (0, -.1f), (.1f, .04f), (.08f, .16f), (-.08f, .16f), (-.1f, .04f))
        .Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(shed);
        float push = Kick(m.Shot, .6f);
        body.At(y: .46f + .02f * Wave(m.Time, .4f) * .5f, scale: 1 + .06f * push).Draw(fleece);
        // The door is on the -z side, so a push of 1 thrusts the horns .12 out over it and tips
        // them by 20 degrees.
        body.At(0, .5f, -.36f - .12f * push, pitch: 20 * push, scale: 1.25f).Draw(horns);
    }

    static Mesh Fleece()
    {
        var fleece = new Shape();
        for (int x = -1; x <= 1; x++)
            for (int z = -1; z <= 1; z++)
            {
                // The middle row and column are raised, which makes a dome: .05 at the corners,
                // .16 at the centre.
                float y = .05f + (x == 0 ? .07f : 0) + (z == 0 ? .04f : 0);
                // The sum is taken before the &, and & 1 also gives 1 for -1, where % 2 would give
                // -1. Corners and centre come out cream, the four between them white.
                var paint = (x + z & 1) == 0 ? Cream : White;
                fleece.At(.25f * x, y, .23f * z + .02f, yaw: x * 50 + z * 80).Ball(.2f, paint, 0, .85f);
            }
        return fleece.At(0, .22f).Box(.24f, .08f, .66f, Team, .03f).At(0, 0, .32f).Box(.24f, .28f, .09f, Team, .03f).Mesh();
    }
}
