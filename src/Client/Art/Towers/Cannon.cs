/*
 * Draws a cannon as a chain of joints: a still drum, cheeks that turn with m.Aim, a barrel that
 * recoils between them and a cork in its mouth. As the barrel hangs on the turned joint, its kick
 * always runs backwards along the aim.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A fat barrel between two wooden cheeks; it jumps back when it fires.</summary>
[Figure("cannon")]
public sealed class Cannon : TowerFigure
{
    readonly Mesh drum = new Shape()
        .Lathe(8, (.39f, 0, Wood), (.37f, .15f, Brass), (.37f, .21f, BrassDark), (.3f, .23f, WoodLight))
        .Settle().Mesh();

    readonly Mesh cheeks = new Shape()
        .At(.26f).Box(.1f, .32f, .44f, WoodLight, .03f).At(-.26f).Box(.1f, .32f, .44f, WoodLight, .03f)
        .At().Rod(new(-.35f, .23f, 0), new(.35f, .23f, 0), .06f, Brass)
        .Settle(.2f, .7f).Mesh();

    /// <summary>
    /// The profile runs up the outside to .5 and then back down to .42 in Ink, which makes the
    /// hollow mouth.
    /// </summary>
    readonly Mesh barrel = new Shape()
        .Lathe(8,
            (.05f, -.4f, Brass), (.08f, -.32f, Brass), (.19f, -.28f, Iron), (.22f, -.08f, Team), (.22f, .06f, Iron),
            (.17f, .34f, Team), (.25f, .4f, Team), (.24f, .5f, Team), (.16f, .5f, Ink), (.14f, .42f, Ink))
        .Mesh();

    readonly Mesh cork = new Shape().At(pitch: 90).Lathe(7, (.13f, 0, Wood), (.17f, .14f, WoodLight)).At(0, 0, .14f).Ball(.03f, Brass).Mesh();

    /// <summary>
    /// This lies just beyond the barrel's resting mouth, at about y .73 and z .43; move it along if
    /// the barrel's place or pitch changes.
    /// </summary>
    public override Vector3 Muzzle => new(0, .8f, .45f);

    protected override void Body(Joint body, Motion m)
    {
        float kick = Kick(m.Shot);
        body.Draw(drum);
        var head = body.At(y: .21f, yaw: m.Aim).Draw(cheeks);
        var gun = head.At(y: .27f + .03f * kick, z: -.2f * kick, pitch: 60).Draw(barrel);
        // The pitch of -90 undoes the one built into the cork mesh and lays it along the barrel.
        if (m.Shot > .9f) gun.At(y: .44f, pitch: -90, scale: Pop(m.Shot - .9f)).Draw(cork);
    }
}
