using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A wedge of cheese on its owner's napkin. A mouse looks out of its door.</summary>
[Figure("mouse_hole")]
public sealed class MouseHole : TowerFigure
{
    static readonly Paint cheese = 0xFFD76A, rind = 0xF0A83C, hole = 0xD98E34;

    readonly Mesh wedge = new Shape()
        .At(yaw: 45).Box(.66f, .035f, .66f, Team).At(yaw: 45).Box(.42f, .042f, .42f, Cream).At(yaw: 45).Box(.26f, .049f, .26f, Team)
        .At(0, .05f).Add(Wedge())
        // Holes: two on top, one in the flank.
        .At(-.16f, .6f, .2f).Lathe(7, (.09f, 0, hole), (.09f, .012f, hole))
        .At(.17f, .6f, .26f).Lathe(6, (.07f, 0, hole), (.07f, .012f, hole))
        .At(.02f, .6f, 0).Lathe(6, (.055f, 0, hole), (.055f, .012f, hole))
        .Settle(.5f, .6f).Mesh();

    readonly Mesh door = new Shape()
        .Plate(.03f, Ink, (-.14f, 0), (.14f, 0), (.14f, .16f), (.08f, .25f), (-.08f, .25f), (-.14f, .16f))
        .Mesh();

    readonly Mesh mouse = new Shape()
        .At(0, .1f, .02f).Ball(.1f, Team, 1)
        .At(.09f, .19f, .02f, pitch: 90).Lathe(7, (.075f, 0, Team), (.07f, .02f, Cream))
        .At(-.09f, .19f, .02f, pitch: 90).Lathe(7, (.075f, 0, Team), (.07f, .02f, Cream))
        .At(0, .08f, -.08f).Ball(.035f, Blossom).At(.045f, .13f, -.07f).Ball(.018f, Ink).At(-.045f, .13f, -.07f).Ball(.018f, Ink)
        .Mesh();

    readonly Mesh flag = new Shape()
        .Rod(new(0, 0, 0), new(0, .42f, 0), .02f, WoodDark)
        .At(0, .3f).Plate(.02f, Team, (.02f, -.1f), (.3f, 0), (.02f, .1f))
        .Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(wedge);
        body.At(.1f, .05f, -.205f, yaw: 14).Draw(door);
        // The mouse looks out, and hides again for a while.
        float peek = Math.Clamp(Wave(m.Time, .17f) * 4, 0, 1) + Arc(m.Shot, .6f);
        body.At(.08f, .05f, -.1f - .12f * peek, yaw: 14).Draw(mouse);
        body.At(-.2f, .62f, .3f, yaw: -20 + 12 * Wave(m.Time, .5f)).Draw(flag);
    }

    /// <summary>Its point lies to the left in front; the flank with the door looks at the viewer.</summary>
    static Shape Wedge()
    {
        const float h = .55f;
        Vector3 point = new(-.44f, 0, -.1f), right = new(.42f, 0, -.3f), far = new(.3f, 0, .4f), back = new(-.24f, 0, .42f), up = new(0, h, 0);
        return new Shape()
            .Quad(point, point + up, right + up, right, cheese).Quad(right, right + up, far + up, far, rind)
            .Quad(far, far + up, back + up, back, rind).Quad(back, back + up, point + up, point, cheese)
            .Quad(point + up, back + up, far + up, right + up, cheese.Shade(1.04f));
    }
}
