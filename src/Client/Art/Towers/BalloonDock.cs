/*
 * Draws a fixed landing stage with a balloon hovering over it. The deck and the rope belong to
 * this figure, while balloon and basket come from Units.Balloon. Body hangs basket and balloon on
 * one joint, craft, so they drift, lean and climb as one.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A landing with a balloon on a rope. The rope is the only thing that keeps it.</summary>
[Figure("balloon_dock")]
public sealed class BalloonDock : TowerFigure
{
    readonly Mesh deck = new Shape()
        .At(.28f, 0, .28f).Box(.08f, .3f, .08f, WoodDark)
        .At(-.28f, 0, .28f).Box(.08f, .3f, .08f, WoodDark)
        .At(.28f, 0, -.28f).Box(.08f, .3f, .08f, WoodDark)
        .At(-.28f, 0, -.28f).Box(.08f, .3f, .08f, WoodDark)
        .At(0, .26f, -.24f).Box(.76f, .06f, .22f, WoodLight, .015f)
        .At(0, .26f).Box(.76f, .06f, .22f, Wood, .015f)
        .At(0, .26f, .24f).Box(.76f, .06f, .22f, WoodLight, .015f)
        .At(.3f, .32f, -.3f).Lathe(6, (.05f, 0, Iron), (.05f, .12f, Brass)).At(-.3f, .32f, .3f).Lathe(6, (.05f, 0, Iron), (.05f, .12f, Brass))
        .At(0, .32f).Hoop(10, .24f, .06f, .015f, Team)
        .Settle().Mesh();

    readonly Mesh balloon = Units.Balloon.Ball().Mesh();
    readonly Mesh basket = Units.Balloon.Basket().Mesh();
    readonly Mesh rope = new Shape().Rod(new(0, 0, 0), new(0, 1, 0), .014f, Cream, sides: 4).Mesh();

    public override float Height => 1.75f;

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(deck);
        float leave = Arc(m.Shot, 1), sway = Wave(m.Time, .2f);
        // The same sway moves the craft sideways and rolls it, so it leans the way it drifts. The
        // height rests near .34 and reaches .74 when leave is 1.
        var craft = body.At(.05f * sway, .34f + .03f * Wave(m.Time, .35f) + .4f * leave, 0, yaw: 20 * Wave(m.Time, .07f), roll: 4 * sway, scale: .8f);
        craft.Draw(basket);
        craft.Draw(balloon);
        // The rope mesh is one unit long, so the .38 in Stretch is its drawn length.
        body.At(.3f, .38f, -.3f, roll: 40, pitch: 35).Stretch(1, .38f, 1).Draw(rope);
    }
}
