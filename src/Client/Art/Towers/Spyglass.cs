/*
 * Draws a telescope that follows m.Aim, recoils when it shoots and looks about with an eye. Body
 * first places the tube on the stand, then hangs eye and lids on the tube's joint, so that they
 * share its aim, tilt and recoil.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A telescope much too long for its stand, with an eye in its lens.</summary>
[Figure("spyglass")]
public sealed class Spyglass : TowerFigure
{
    readonly Mesh stand = new Shape()
        .Lathe(6, (.36f, 0, WoodDark), (.3f, .07f, Wood), (.09f, .09f, Wood), (.07f, .5f, Brass), (.12f, .52f, Brass), (.1f, .6f, BrassDark))
        .Rod(new(.28f, .05f, .16f), new(.05f, .42f, .03f), .035f, WoodLight)
        .Rod(new(-.28f, .05f, .16f), new(-.05f, .42f, .03f), .035f, WoodLight)
        .Rod(new(0, .05f, -.32f), new(0, .42f, -.06f), .035f, WoodLight)
        .Settle().Mesh();

    /// <summary>
    /// The pitch of 90 lays the tube along z, with the lens at z .5. The other parts for the lens
    /// are turned the same way.
    /// </summary>
    readonly Mesh glass = new Shape()
        .At(pitch: 90)
        .Lathe(9,
            (.1f, -.56f, Ink), (.12f, -.54f, Brass), (.1f, -.46f, Brass), (.085f, -.44f, Team),
            (.095f, -.14f, Brass), (.14f, -.12f, Brass), (.14f, -.06f, Team), (.16f, .24f, Brass),
            (.21f, .27f, Brass), (.23f, .5f, Brass), (.19f, .5f, Cream), (.19f, .48f, Cream))
        .Mesh();

    readonly Mesh eye = new Shape()
        .At(pitch: 90).Lathe(8, (.11f, 0, IceDark with { Glow = .5f }), (.11f, .03f, IceDark with { Glow = .5f }))
        .Lathe(6, (.055f, .02f, Ink), (.05f, .045f, Ink))
        .Mesh();

    readonly Mesh lids = new Shape().At(pitch: 90).Lathe(8, (.2f, 0, Team), (.18f, .03f, Team)).Mesh();

    /// <summary>
    /// Lies about .6 along the tube at its resting tilt of 20 degrees, from the pivot at .74. Move
    /// it if pivot or tilt changes.
    /// </summary>
    public override Vector3 Muzzle => new(0, .95f, .55f);

    public override float ShownAim => 236;

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(stand);
        float kick = Kick(m.Shot, .5f);
        // The recoil is a second step, taken after the turns, so the tube slides back along its
        // own length and not along the ground.
        var tube = body.At(y: .74f, yaw: m.Aim + 4 * Wave(m.Time, .15f), pitch: -20 - 8 * kick).At(z: -.18f * kick).Draw(glass);
        tube.At(.05f * Wave(m.Time, .21f), .03f * Wave(m.Time, .13f), .49f).Draw(eye);
        // Shut for .12 out of every 3.1. The lids reach z .54, just beyond the pupil at .535, and
        // so cover it.
        if (m.Time % 3.1f < .12f) tube.At(z: .51f).Draw(lids); // It blinks.
    }
}
