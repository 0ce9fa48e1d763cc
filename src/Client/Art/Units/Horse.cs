/*
 * Builds a rocking horse with its rider and lance, and rocks it as it walks. Rockers and body
 * share one joint and tilt as one piece. Head, rider and key hang from that joint and the lance
 * hangs from the rider, so their own angles add to those of what carries them. The static Head
 * gives the horse's head as a shape, and Rocker gives the curve of a runner.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A tin rider on a rocking horse. It rocks itself forward, faster and faster.</summary>
[Figure("horse")]
public sealed class Horse : UnitFigure
{
    /// <summary>
    /// These are static because the static Head paints with them; they are also set before the
    /// meshes of the first horse are built.
    /// </summary>
    static readonly Paint coat = 0xF3E3CC, mane = 0x8E5640, snout = 0xE2BFA0;

    readonly Mesh rockers = new Shape()
        .Tube(5, .035f, .035f, Team, Rocker(.15f)).Tube(5, .035f, .035f, Team, Rocker(-.15f))
        .At(0, .03f, .2f).Box(.3f, .03f, .05f, Brass).At(0, .03f, -.2f).Box(.3f, .03f, .05f, Brass)
        .Mesh();

    readonly Mesh body = new Shape()
        .At(0, .3f, -.02f, pitch: 90).Lathe(7, (.08f, -.27f, coat), (.15f, -.16f, coat), (.13f, .02f, coat), (.14f, .18f, coat), (.08f, .26f, coat))
        .At().Rod(new(.1f, .27f, .18f), new(.15f, .03f, .27f), .035f, coat).Rod(new(-.1f, .27f, .18f), new(-.15f, .03f, .27f), .035f, coat)
        .Rod(new(.1f, .27f, -.18f), new(.15f, .03f, -.27f), .035f, coat).Rod(new(-.1f, .27f, -.18f), new(-.15f, .03f, -.27f), .035f, coat)
        .At(0, .34f, -.04f).Box(.3f, .1f, .24f, Team, .03f)
        .At().Tube(4, .045f, .015f, mane, new(0, .36f, -.26f), new(0, .38f, -.36f), new(0, .26f, -.43f), new(0, .16f, -.42f))
        .Settle(.12f, .5f).Mesh();

    readonly Mesh head = Head().Mesh();

    readonly Mesh rider = new Shape()
        .Lathe(7,
            (.1f, 0, Team), (.12f, .12f, Team), (.07f, .2f, Brass), (.075f, .21f, Palette.Skin),
            (.09f, .29f, Palette.Skin), (.12f, .29f, Brass), (.11f, .37f, Team), (.04f, .42f, Brass))
        .At(0, .4f, -.02f).Tube(4, .04f, .015f, Cream, new(0, 0, 0), new(0, .11f, -.03f), new(0, .13f, -.13f))
        .Mesh();

    readonly Mesh lance = new Shape()
        .Rod(new(0, 0, -.2f), new(0, 0, .5f), .022f, WoodLight)
        .Rod(new(0, 0, .48f), new(0, 0, .64f), .05f, White, 0, 4)
        .At(0, 0, .04f, pitch: 90).Lathe(6, (.07f, 0, Brass), (.03f, .07f, Brass))
        .Mesh();

    public override float Height => 1.2f;
    public override Vector3 Hit => new(0, .4f, 0);

    /// <summary>A horse's head on its neck; it looks along z.</summary>
    public static Shape Head() => new Shape()
        .Tube(6, .12f, .085f, coat, new(0, -.05f, -.06f), new(0, .14f, .03f), new(0, .26f, .07f))
        .At(0, .27f, .05f, pitch: 112).Lathe(6, (.08f, -.06f, coat), (.1f, .03f, coat), (.065f, .2f, snout), (.055f, .25f, snout))
        .At(.055f, .34f, .02f).Lathe(4, (.035f, 0, coat), (0, .1f, coat)).At(-.055f, .34f, .02f).Lathe(4, (.035f, 0, coat), (0, .1f, coat))
        .At(.085f, .28f, .1f).Ball(.022f, Ink).At(-.085f, .28f, .1f).Ball(.022f, Ink)
        .At(0, .05f, -.12f, pitch: 18).Box(.05f, .32f, .1f, mane, .02f)
        .At(0, .2f, .17f, pitch: 112).Hoop(6, .092f, .015f, .03f, Team);

    protected override void Body(Joint root, Motion m)
    {
        float rock = Wave(m.Time, 1.6f) * m.Walk, thrust = Kick(m.Shot, .4f);
        // The lift makes up for the curve of the runners. At a tilt of 13 degrees the point at z
        // .24 dips about .025 below the middle, and the extra .03 raises it again. Change the tilt
        // and the lift together.
        var horse = root.At(y: .02f + .03f * MathF.Abs(rock), z: .04f * rock, pitch: 13 * rock + 1.5f * Wave(m.Time, .4f)).Draw(rockers).Draw(body);
        horse.At(0, .36f, .2f, pitch: -8 * rock).Draw(head);
        // The rider leans back against the rocking: 13 - 9 leaves him 4 degrees of it. The head
        // keeps 5 in the same way.
        var man = horse.At(0, .42f, -.05f, pitch: -9 * rock + 20 * thrust).Draw(rider);
        // A negative pitch raises the end along z. So the lance points up by 22 at rest, and at
        // full thrust its 2 and the rider's 20 point it down by 22.
        man.At(.16f, .1f, .06f + .2f * thrust, yaw: -3, pitch: -22 + 24 * thrust).Draw(lance);
        Wind(horse.At(0, .4f, -.2f, pitch: -35, scale: .9f), m);
    }

    /// <summary>
    /// The curve is lowest at z 0 and the same to both sides, so it rocks evenly.
    /// </summary>
    static Vector3[] Rocker(float x) => [new(x, .13f, -.42f), new(x, .03f, -.24f), new(x, 0, 0), new(x, .03f, .24f), new(x, .13f, .42f)];
}
