/*
 * Stacks toy bricks in three layers, .26 apart, all made by Brick. Five are baked into one still
 * mesh. The sixth fills the free half of the top layer and is drawn apart, so that Body can turn
 * it by m.Time alone.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A stack of building bricks. It does nothing at all, except that the uppermost one sits a little loose.</summary>
[Figure("brick_wall")]
public sealed class BrickWall : TowerFigure
{
    readonly Mesh stack = new Shape()
        .Add(Brick(.8f, .38f, Team), Shape.Place(0, 0, -.19f)).Add(Brick(.8f, .38f, TeamDark), Shape.Place(0, 0, .2f))
        .Add(Brick(.38f, .76f, Cream), Shape.Place(-.2f, .26f, 0)).Add(Brick(.38f, .76f, Team), Shape.Place(.2f, .26f, 0))
        .Add(Brick(.74f, .38f, Cream), Shape.Place(.02f, .52f, .19f))
        .Settle(.5f).Mesh();

    readonly Mesh loose = Brick(.74f, .38f, Team).Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(stack);
        // Nothing moves until the wave passes .8; from there to 1 the nudge runs from 0 to 1 and
        // the yaw from 9 to 14 degrees.
        float nudge = Math.Max(0, Wave(m.Time, .23f) - .8f) * 5;
        body.At(-.02f, .52f, -.19f, yaw: 9 + 5 * nudge).Draw(loose);
    }

    static Shape Brick(float width, float depth, Paint paint)
    {
        var brick = new Shape().Box(width, .26f, depth, paint, .025f);
        // A .8 side gets two studs at -.18 and .18, a .38 side one at 0. Sides between .5 and .6,
        // or above .9, would set their studs off centre.
        float middleX = width > .5f ? .5f : 0, middleZ = depth > .5f ? .5f : 0;
        for (int x = 0; x < width / .3f - 1; x++)
            for (int z = 0; z < depth / .3f - 1; z++)
                brick.At((x - middleX) * .36f, .26f, (z - middleZ) * .36f)
                    .Lathe(8, (.11f, 0, paint), (.11f, .06f, paint.Shade(1.08f)));
        return brick;
    }
}
