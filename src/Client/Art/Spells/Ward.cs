/*
 * Draws a shield that bobs and turns gently while a spark flashes on it; Shield stacks the plates
 * and rivets from one outline, and Pose hangs the spark on the shield's joint so that both move
 * together.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

/// <summary>A shield of riveted tin.</summary>
[Figure("ward")]
public sealed class Ward : Figure
{
    static readonly (float X, float Y)[] outline = [(0, -.52f), (.3f, -.3f), (.42f, .02f), (.42f, .34f), (0, .5f), (-.42f, .34f), (-.42f, .02f), (-.3f, -.3f)];

    readonly Mesh shield = Shield();
    readonly Mesh spark = new Shape()
        .Lathe(4,
            (0, -.09f, White with { Glow = 1 }), (.03f, 0, White with { Glow = 1 }), (0, .09f, White with { Glow = 1 }))
        .Mesh(false);

    public override void Pose(Joint root, Motion m)
    {
        var shield = root.At(0, .6f + .02f * Wave(m.Time, .4f), yaw: 16 + 6 * Wave(m.Time, .2f), pitch: 6).Draw(this.shield);
        float shine = m.Time * .5f % 1;
        // The sine brings the size to 0 at both ends of the two-second round, which hides the jump
        // back. The second spark, turned by 90 degrees, makes a star of four points.
        shield.At(.28f, .26f, -.14f, roll: 90 * shine, scale: 1.6f * MathF.Sin(shine * MathF.PI)).Draw(spark).At(roll: 90).Draw(spark);
    }

    static Mesh Shield()
    {
        var shield = new Shape().Plate(.13f, Tin, outline).At(z: -.05f, scale: .8f).Plate(.12f, Team, outline)
            .At(0, .02f, -.1f).Plate(.06f, Tin, (0, -.22f), (.17f, 0), (0, .22f), (-.17f, 0))
            .At(0, .02f, -.125f).Plate(.04f, Team, (0, -.11f), (.085f, 0), (0, .11f), (-.085f, 0));
        // One rivet for each corner of the outline, drawn in to nine tenths so that it sits on the
        // rim.
        foreach (var (x, y) in outline) shield.At(x * .9f, y * .9f, -.07f).Ball(.035f, TinDark);
        return shield.Mesh();
    }
}
