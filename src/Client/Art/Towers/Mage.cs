/*
 * Draws a still tower, a hat that hovers over it and three orbs circling the brim. Hat and orbs
 * hang on the body joint separately, so the turning and lifting of the hat leave the orbits alone.
 * The kick from m.Shot lifts the hat and enlarges the orbs.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A wizard's hat that grew into a tower, with orbs around its brim.</summary>
[Figure("mage")]
public sealed class Mage : TowerFigure
{
    readonly Mesh tower = new Shape()
        .Lathe(6, (.29f, 0, Cream), (.23f, .5f, Cream))
        .At(0, .12f, -.24f, pitch: 7).Plate(.04f, WoodDark, (-.08f, 0), (.08f, 0), (.08f, .18f), (0, .27f), (-.08f, .18f))
        .At(0, .15f, -.255f, pitch: 7).Plate(.04f, Spark, (-.05f, 0), (.05f, 0), (.05f, .14f), (0, .2f), (-.05f, .14f))
        .Settle(.5f).Mesh();

    /// <summary>
    /// The hat's tip is bent from three pieces, rolled by 0, -28 and -70 degrees. The upper two
    /// begin a little below their own origin, so they overlap the piece before and leave no gap.
    /// </summary>
    readonly Mesh hat = new Shape()
        .Lathe(10, (.2f, -.03f, TeamDark), (.5f, -.08f, Team), (.5f, -.03f, TeamStriped), (.28f, .06f, Brass), (.265f, .15f, Team), (.15f, .4f, Team))
        .At(0, .38f, 0, roll: -28, pitch: -14).Lathe(10, (.15f, -.04f, Team), (.085f, .17f, Team))
        .At(.08f, .51f, -.04f, roll: -70, pitch: -20).Lathe(8, (.09f, -.03f, Team), (0, .26f, Team))
        .At(0, .08f, -.3f, pitch: 10).Plate(.05f, Cream, (0, -.04f), (.05f, .02f), (0, .08f), (-.05f, .02f))
        .Mesh();

    readonly Mesh orb = new Shape().Ball(.1f, Spell with { Glow = .7f }, 1).Mesh();

    public override Vector3 Muzzle => new(0, 1, 0);

    protected override void Body(Joint body, Motion m)
    {
        float kick = Kick(m.Shot, .5f);
        body.Draw(tower);
        body.At(y: .54f + .03f * Wave(m.Time, .4f) + .12f * kick, yaw: 8 * Wave(m.Time, .2f)).Draw(hat);
        for (int i = 0; i < 3; i++)
            body.At(y: .62f, yaw: m.Time * 90 + i * 120).At(z: .52f, y: .04f * Wave(m.Time + i * .3f, .7f), scale: .9f + .5f * kick).Draw(orb);
    }
}
