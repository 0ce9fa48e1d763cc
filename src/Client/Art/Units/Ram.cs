/*
 * Builds a woolly ram on a cart and drives it head first into its target. The shot gives one
 * value, butt, which pushes the cart ahead, tips the wool and lowers the head. As these joints
 * hang from each other, the three movements add up. Wool and Horn work out the fleece and the
 * curled horns by loops.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A woolly ram on wheels, head first into every wall.</summary>
[Figure("ram")]
public sealed class Ram : UnitFigure
{
    readonly Mesh cart = new Shape().Box(.3f, .07f, .56f, Team, .02f).Mesh();
    /// <summary>
    /// Both wheels are turned by the same roll, so their paints are swapped to give the two outer
    /// faces one colour.
    /// </summary>
    readonly Mesh wheels = new Shape()
        .At(.17f, roll: 90).Lathe(8, (.1f, -.03f, Brass), (.1f, .03f, Cream))
        .At(-.17f, roll: 90).Lathe(8, (.1f, -.03f, Cream), (.1f, .03f, Brass))
        .Mesh();
    readonly Mesh wool = Wool();

    readonly Mesh head = new Shape()
        .At(0, -.02f, .06f, pitch: 78).Lathe(6, (.1f, -.08f, IronDark), (.11f, .02f, IronDark), (.06f, .16f, IronDark))
        .At(.05f, .05f, .1f).Ball(.024f, White).At(-.05f, .05f, .1f).Ball(.024f, White)
        .At(0, .08f, 0).Ball(.085f, Cream)
        .At(yaw: 180).Tube(6, .06f, .015f, Brass, Horn(1)).Tube(6, .06f, .015f, Brass, Horn(-1))
        .Mesh();

    public override float Height => .9f;
    public override float MarkScale => 1.45f;
    public override Vector3 Hit => new(0, .25f, 0);

    /// <summary>The curl of a horn beside a forehead that looks along -z.</summary>
    public static Vector3[] Horn(int side)
    {
        var points = new Vector3[9];
        for (int i = 0; i < points.Length; i++)
        {
            // The angle runs from -.6 to 4.84 radians, most of a turn, while the size shrinks from
            // .155 to about .074 and x moves out from .07 to .238. That makes a spiral which
            // leaves the head sideways. The side only mirrors x.
            var (sin, cos) = MathF.SinCos(i * .68f - .6f);
            float size = .155f * (1 - .065f * i);
            points[i] = new(side * (.07f + .021f * i), size * cos - .03f, size * sin * .9f);
        }
        return points;
    }

    protected override void Body(Joint root, Motion m)
    {
        float roll = m.Time * 420 * m.Walk, trot = Wave(m.Time, 1.3f) * m.Walk, butt = Kick(m.Shot, .45f);
        var body = root.At(y: .06f, z: .2f * butt).Draw(cart);
        body.At(0, .04f, .18f, pitch: roll).Draw(wheels);
        body.At(0, .04f, -.18f, pitch: roll).Draw(wheels);
        var ram = body.At(y: .07f + .02f * MathF.Abs(trot), pitch: 5 * trot + 14 * butt).Draw(wool);
        // At a full butt the head's 52 degrees come on top of the wool's 14.
        ram.At(0, .27f, .3f + .06f * butt, pitch: 12 + 40 * butt + 4 * Wave(m.Time, .5f)).Draw(head);
        Wind(ram.At(0, .38f, -.08f, pitch: -10), m, 110);
    }

    static Mesh Wool()
    {
        var wool = new Shape().At(0, .1f).Box(.34f, .2f, .34f, Team, .05f);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            // The ring relies on these calls changing the shape itself, as their result is
            // dropped. Even balls are low and cream, odd ones higher and white; the count has to
            // stay even for this to close around the ring.
            wool.At(.13f * sin, .19f + .06f * (i % 2), .19f * cos, yaw: i * 70).Ball(.135f, i % 2 == 0 ? Cream : White);
        }
        return wool.At(0, .27f, -.02f).Lathe(6, (.16f, 0, Team), (.14f, .09f, Team)).Settle(.1f, .5f).Mesh();
    }
}
