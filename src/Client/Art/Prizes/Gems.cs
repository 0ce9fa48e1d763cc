/*
 * Draws a heap of gems whose width and height both follow from the count. Three meshes are used in
 * turn, and the motion is not read.
 */
using Engine;

namespace Halden.Art.Prizes;

/// <summary>Diamonds in a heap.</summary>
public abstract class Gems(int count) : Figure
{
    readonly Mesh[] gems = [Gem(0x45E6FE), Gem(0x8CF1FF), Gem(0x2CC4F0)];

    public override void Pose(Joint root, Motion m)
    {
        float wide = MathF.Sqrt(count);
        for (int i = 0; i < count; i++)
        {
            float turn = i * 2.4f, far = .17f * MathF.Sqrt(i);
            // The height falls evenly with the distance from the middle. With 8 gems it goes from
            // about .62 down to .37, and it stays above .34, which keeps an upright gem's lower
            // tip off the ground.
            float x = far * MathF.Sin(turn), y = .34f + .55f * (.18f * wide - far), z = far * MathF.Cos(turn);
            root.At(x, y, z, roll: i * 37 % 50 - 25, pitch: i * 53 % 40 - 20, scale: .86f).Draw(gems[i % 3]);
        }
    }

    static Mesh Gem(uint color)
    {
        var paint = new Paint(Paint.Rgb(color), Glow: .4f);
        return new Shape().Lathe(6, (0, -.36f, paint.Shade(.92f)), (.22f, .04f, paint), (.12f, .2f, paint.Shade(1.15f))).Mesh();
    }
}

[Figure("hard_s")]
public sealed class FewGems() : Gems(8);

[Figure("hard_m")]
public sealed class ManyGems() : Gems(16);

[Figure("hard_l")]
public sealed class HeapOfGems() : Gems(34);
