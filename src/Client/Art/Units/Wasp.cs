/*
 * Builds a flying wasp around its own origin, with no ground below it: soles and hit point are at
 * zero. Body floats and tilts the torso, then hangs the wings and the key from it. One wing mesh
 * serves both sides, which works because its outline is the same before and behind its long axis.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A wasp with paper wings, hung at its root.</summary>
[Figure("wasp")]
public sealed class Wasp : UnitFigure
{
    readonly Mesh body = new Shape()
        .At(0, 0, .02f, pitch: 90)
        .Lathe(7,
            (.06f, -.16f, IronDark), (.13f, -.08f, Team), (.14f, .04f, IronDark),
            (.12f, .1f, Team), (.1f, .16f, Brass), (.07f, .18f, Brass))
        .At(0, 0, -.12f, pitch: -100).Lathe(6, (.1f, 0, Team), (.11f, .08f, IronDark), (.09f, .15f, Team), (.07f, .2f, IronDark), (0, .34f, Brass))
        .At(0, .02f, .22f).Ball(.1f, Cream).At(.07f, .05f, .27f).Ball(.04f, Ink).At(-.07f, .05f, .27f).Ball(.04f, Ink)
        .Mesh();

    readonly Mesh wing = new Shape()
        .At(pitch: 90).Plate(.02f, Cream, (0, -.04f), (.3f, -.12f), (.44f, 0), (.3f, .12f), (0, .04f))
        .At(0, .014f, pitch: 90).Plate(.02f, Team, (.19f, -.055f), (.29f, -.08f), (.39f, 0), (.29f, .08f), (.19f, .055f))
        .Mesh();

    public override float ShownHeight => .45f;
    public override float Height => .5f;
    public override Vector3 Hit => default;
    protected override float Soles => 0;
    protected override bool Flies => true;

    protected override void Body(Joint root, Motion m)
    {
        // A dead wasp has a beat of 0, so its wings stay at a roll of 12. Alive, a beat of 1 gives
        // 42 and one of -1 gives -18.
        float beat = m.Dead < 0 ? Wave(m.Time, 7) : 0, strike = Kick(m.Shot);
        var torso = root.At(y: .04f * Wave(m.Time, .8f), z: .15f * strike, pitch: 8 * m.Walk - 30 * strike).Draw(body);
        torso.At(.05f, .1f, .06f, 8, roll: 12 + 30 * beat).Draw(wing);
        // The yaw of 172 is 180 - 8, the mirror of the other wing. The roll stays the same because
        // it turns with the wing, so both tips rise together.
        torso.At(-.05f, .1f, .06f, 172, roll: 12 + 30 * beat).Draw(wing);
        Wind(torso.At(0, .1f, -.04f, pitch: -20, scale: .8f), m, 200);
    }
}
