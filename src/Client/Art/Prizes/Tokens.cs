/*
 * Draws count chips: all but one in a square of piles, and the last one tilted in front. The
 * motion is not read, so they lie still.
 */
using Engine;

namespace Halden.Art.Prizes;

/// <summary>Pink chips for the toy machine.</summary>
public abstract class Tokens(int count) : Figure
{
    readonly Mesh token = Chip();

    public override void Pose(Joint root, Motion m)
    {
        // The number of piles along a side, at most 3. A count of 3 gives one pile of two; 5 gives
        // four piles of one; 12 gives four piles that share eleven chips.
        int row = Math.Min((int)MathF.Ceiling(MathF.Sqrt(count / 3f)), 3);
        for (int i = 0; i < count - 1; i++)
        {
            int pile = i % (row * row), layer = i / (row * row);
            float x = (pile % row - (row - 1) / 2f) * .62f, z = (pile / row - (row - 1) / 2f) * .58f;
            // A chip is .102 high with its mark, so layers .105 apart do not cut into each other.
            root.At(x + .02f * (layer % 3), layer * .105f, z + .2f, yaw: i * 41).Draw(token);
        }
        root.At(.1f, .3f, -.32f * row - .08f, yaw: 14, pitch: -68).Draw(token);
    }

    static Mesh Chip()
    {
        Paint pink = 0xFF7FB0, dark = 0xC2386F, light = 0xFFF0F5;
        var chip = new Shape().Lathe(16, (.31f, 0, dark), (.32f, .03f, pink), (.32f, .09f, pink), (.2f, .092f, light));
        for (int i = 0; i < 8; i++)
        {
            // The place uses radians and the yaw degrees, but both are the same angle, so each
            // light block points outwards.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            chip.At(.265f * sin, .03f, .265f * cos, yaw: i * 45).Box(.09f, .066f, .12f, light);
        }
        return chip.At(0, .09f).Lathe(4, (.13f, 0, dark), (.12f, .012f, dark)).Mesh();
    }
}

[Figure("token_s")]
public sealed class FewTokens() : Tokens(3);

[Figure("token_m")]
public sealed class ManyTokens() : Tokens(5);

[Figure("token_l")]
public sealed class HeapOfTokens() : Tokens(12);
