/*
 * Draws a boxer on a spring over an open box. The box stays still, while head, spring and gloves
 * hang on one joint that turns with m.Aim, sways and leans into the punch. The value reach, taken
 * from m.Shot, drives the whole blow: at 0 both gloves are held up, at 1 the right one is far out
 * in front. The mesh from Spring serves as both neck and arm.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A box with a boxer on a spring. One glove waits, the other one flies.</summary>
[Figure("jack_box")]
public sealed class JackBox : TowerFigure
{
    static readonly Paint nose = 0xFF7A66;

    readonly Mesh box = new Shape()
        .Box(.62f, .42f, .62f, WoodLight, .03f).At(0, .36f).Box(.68f, .08f, .68f, Brass, .02f).At(0, .41f).Box(.5f, .04f, .5f, Ink)
        .At(0, .08f, -.32f).Plate(.04f, Team, (0, 0), (.14f, .13f), (0, .26f), (-.14f, .13f))
        .At(.32f, .08f, 0, yaw: 90).Plate(.04f, Team, (0, 0), (.14f, .13f), (0, .26f), (-.14f, .13f))
        .At(-.32f, .08f, 0, yaw: 90).Plate(.04f, Team, (0, 0), (.14f, .13f), (0, .26f), (-.14f, .13f))
        .At(0, .42f, .34f, pitch: 28).Box(.66f, .5f, .06f, Team, .02f).Settle().Mesh();

    readonly Mesh spring = Spring(5, .13f);

    readonly Mesh head = new Shape()
        .At(0, .14f).Ball(.19f, Skin, 1).At(0, .11f, .19f).Ball(.055f, nose, 1).At(.075f, .2f, .165f).Ball(.03f, Ink).At(-.075f, .2f, .165f).Ball(.03f, Ink)
        .At(0, .2f).Lathe(8, (.205f, 0, Team), (.2f, .1f, Team), (.13f, .19f, Team), (.03f, .22f, Brass))
        .Mesh();

    readonly Mesh glove = new Shape()
        .Ball(.17f, Team, 1)
        .At(.1f, .08f, .05f).Ball(.075f, Team)
        .At(0, 0, -.14f, pitch: -90).Lathe(7, (.1f, 0, Cream), (.11f, .1f, Cream))
        .Mesh();

    public override Vector3 Muzzle => new(0, .7f, .5f);

    public override float ShownAim => 222;

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(box);
        float sway = Wave(m.Time, .45f), reach = Kick(m.Shot, .5f);
        var boxer = body.At(y: .42f, yaw: m.Aim, pitch: 5 * sway + 16 * reach, roll: 4 * Wave(m.Time, .3f));
        boxer.Draw(spring);
        boxer.At(y: .34f).Draw(head);
        // The left glove guards, the right one reaches over a whole cell.
        boxer.At(-.27f, .3f + .03f * Wave(m.Time, .9f), .16f, yaw: 20, pitch: -30).Draw(glove);
        // The pitch lays the spring forward, so the stretch in y is the arm's length. At reach 1
        // it ends near z 1.28, inside the enlarged glove at 1.41. At reach 0 it would be flat, so
        // it is not drawn.
        if (reach > 0) boxer.At(.2f, .28f, .1f, pitch: 90).Stretch(.55f, 3.4f * reach, .55f).Draw(spring);
        float x = .27f - .07f * reach, y = .3f - .03f * Wave(m.Time, .9f), z = .16f + 1.25f * reach;
        // The guard's turn fades as reach grows, so the glove flies straight at full reach.
        boxer.At(x, y, z, yaw: -20 * (1 - reach), pitch: -30 * (1 - reach), scale: 1 + .45f * reach).Draw(glove);
    }

    static Mesh Spring(int coils, float radius)
    {
        var points = new Vector3[coils * 6 + 1];
        for (int i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            // Six points make one coil. The product with .36f comes first, which keeps the
            // division in floats; with 31 points the top lies at about .348, just where the head
            // sits.
            points[i] = new(radius * sin, .36f * i / points.Length, radius * cos);
        }
        return new Shape().Tube(3, .022f, .022f, Brass, points).Mesh();
    }
}
