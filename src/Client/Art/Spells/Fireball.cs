/*
 * Draws a glowing ball tilted to one side, with a long tail and two rings of flames, all cut from
 * the one shape that Flame makes in three colours.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

/// <summary>Spells have no body on the field; these figures stand for them on their cards.</summary>
[Figure("fireball")]
public sealed class Fireball : Figure
{
    readonly Mesh ball = new Shape().Ball(.3f, new Paint(Paint.Rgb(0xFFCB45), Glow: .6f), 1).Mesh();
    readonly Mesh flame = Flame(Ember), tail = Flame(new Paint(Paint.Rgb(0xF4511E), Glow: .6f)), spark = Flame(Spark);

    public override void Pose(Joint root, Motion m)
    {
        var head = root.At(-.1f, .42f, 0, roll: -38);
        head.Draw(ball);
        head.At(0, .1f, .04f, scale: 1.5f).Draw(tail);
        for (int i = 0; i < 8; i++)
        {
            // The share of i shifts each flame's phase, so they don't all swell at once.
            float flicker = 1 + .15f * Wave(m.Time + i * .21f, 2);
            // Turning before stepping out sets the flames in a circle, 45 degrees apart, large and
            // small in turn.
            head.At(yaw: i * 45).At(0, .08f, .19f, pitch: 12, scale: (i % 2 == 0 ? .95f : .7f) * flicker).Draw(i % 2 == 0 ? flame : tail);
            head.At(yaw: i * 45 + 20).At(0, -.02f, .23f, pitch: 10, scale: .5f * flicker).Draw(spark);
        }
    }

    static Mesh Flame(Paint paint) => new Shape().Lathe(6, (0, -.2f, paint), (.16f, 0, paint with { Glow = .7f }), (0, .62f, paint)).Mesh();
}
