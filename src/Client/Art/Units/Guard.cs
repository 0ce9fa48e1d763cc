/*
 * Builds a tin soldier and makes him march and strike. Body takes a step from the walk and a
 * strike from the last shot, then places the ready meshes on joints. Legs hang from the root, so
 * the bobbing of the coat doesn't move them; head, shield and sword hang from the coat and turn
 * with it. The key sits on the head's joint.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A soldier of tin, seen mostly from above: a big hat with the key on top, a shield, a sword.</summary>
[Figure("guard")]
public sealed class Guard : UnitFigure
{
    /// <summary>
    /// The box lies below its own origin, which makes the origin the hip. Body puts that hip .15
    /// above the root, so a pitch swings the foot.
    /// </summary>
    readonly Mesh leg = new Shape().At(0, -.15f).Box(.1f, .15f, .13f, IronDark, .015f).Mesh();

    readonly Mesh coat = new Shape()
        .Lathe(8, (.19f, 0, Team), (.14f, .09f, Cream), (.14f, .12f, Team), (.11f, .21f, Cream))
        .At(.17f, .16f, 0).Ball(.07f, Brass, 0, .8f).At(-.17f, .16f, 0).Ball(.07f, Brass, 0, .8f)
        .Settle(.1f, .6f).Mesh();

    readonly Mesh head = new Shape()
        .Lathe(8,
            (.09f, 0, Skin), (.11f, .08f, Skin), (.165f, .08f, TeamDark), (.155f, .11f, Brass),
            (.13f, .14f, Team), (.17f, .31f, Cream), (.17f, .34f, Team))
        .At(0, .3f, .1f).Ball(.06f, Cream)
        .Mesh();

    readonly Mesh shield = new Shape()
        .Plate(.04f, Cream, (0, -.17f), (.12f, -.06f), (.14f, .12f), (-.14f, .12f), (-.12f, -.06f))
        .At(z: .025f).Plate(.03f, Team, (0, -.12f), (.08f, -.04f), (.09f, .08f), (-.09f, .08f), (-.08f, -.04f))
        .Mesh();

    readonly Mesh sword = new Shape()
        .Rod(new(0, -.02f, 0), new(0, .06f, 0), .025f, WoodDark).At(0, .06f).Box(.13f, .03f, .05f, Brass)
        .At(0, .08f).Plate(.025f, White, (-.035f, 0), (.035f, 0), (.035f, .2f), (0, .28f), (-.035f, .2f))
        .Mesh();

    public override float Height => .95f;
    public override Vector3 Hit => new(0, .3f, 0);

    protected override void Body(Joint root, Motion m)
    {
        float step = Wave(m.Time, 1.6f) * m.Walk, strike = Kick(m.Shot);
        root.At(-.075f, .15f, pitch: 40 * step).Draw(leg);
        root.At(.075f, .15f, pitch: -40 * step).Draw(leg);
        var body = root.At(y: .13f + .03f * MathF.Abs(step), roll: 6 * step, yaw: -35 * strike).Draw(coat);
        Wind(body.At(y: .18f, pitch: 3 * Wave(m.Time, .5f)).Draw(head).At(y: .33f), m);
        body.At(-.22f, .1f, .09f, yaw: -25).Draw(shield);
        // At rest the sword is pitched by 25, at a full strike by 100. The step swings it a little
        // too.
        body.At(.23f, .08f, .06f, pitch: 25 + 75 * strike - 15 * step).Draw(sword);
    }
}
