/*
 * Builds a clockwork mouse that hops along and wags its tail. Ears, eyes and nose are part of the
 * body mesh and move only with it, while the tail is a mesh of its own so that it can swing. Body
 * poses the torso first, then hangs tail and key from it.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A clockwork mouse on hidden wheels: small and quick.</summary>
[Figure("mouse")]
public sealed class Mouse : UnitFigure
{
    readonly Mesh body = new Shape()
        .At(0, .12f, 0, pitch: 90)
        .Lathe(8,
            (.06f, -.2f, Team), (.15f, -.13f, Team), (.17f, 0, Team),
            (.11f, .15f, Team), (.05f, .25f, Cream), (.03f, .29f, Cream))
        .At(.13f, .22f, .05f, 20, -55).Lathe(8, (.11f, 0, Team), (.11f, .025f, Team)).Lathe(8, (.08f, .02f, Cream), (.075f, .04f, Cream))
        .At(-.13f, .22f, .05f, -20, -55).Lathe(8, (.11f, 0, Team), (.11f, .025f, Team)).Lathe(8, (.08f, .02f, Cream), (.075f, .04f, Cream))
        .At(.06f, .2f, .17f).Ball(.025f, Ink).At(-.06f, .2f, .17f).Ball(.025f, Ink).At(0, .13f, .29f).Ball(.03f, Ink)
        .Settle(.12f, .6f).Mesh();

    /// <summary>
    /// The origin is the root of the tail, about which it wags. The second rod starts where the
    /// first ends, which leaves no gap.
    /// </summary>
    readonly Mesh tail = new Shape()
        .Rod(new(0, 0, 0), new(.03f, .04f, -.14f), .025f, Cream)
        .Rod(new(.03f, .04f, -.14f), new(-.02f, .1f, -.29f), .022f, Cream, .01f)
        .Mesh();

    public override float Height => .6f;
    public override Vector3 Hit => new(0, .1f, 0);

    protected override void Body(Joint root, Motion m)
    {
        // One wave gives two hops, as its sign is dropped here. The yaw below keeps the sign, so
        // the mouse turns the other way with every second hop.
        float hop = MathF.Abs(Wave(m.Time, 1.5f)) * m.Walk, strike = Kick(m.Shot);
        var torso = root.At(y: .05f * hop, z: .12f * strike, yaw: 7 * Wave(m.Time, 1.5f) * m.Walk, pitch: -10 * hop).Draw(body);
        torso.At(0, .1f, -.17f, yaw: 25 * Wave(m.Time, 2)).Draw(tail);
        Wind(torso.At(0, .26f, -.05f, pitch: -15), m, 200);
    }
}
