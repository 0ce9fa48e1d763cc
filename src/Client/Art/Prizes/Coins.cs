/*
 * Draws piles of coins from a list of places and counts, all with one mesh, and then a single coin
 * tilted against them. The motion is not read, so the coins lie still.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Prizes;

/// <summary>Coins in piles, and one that leans on them to be seen.</summary>
public abstract class Coins((float X, float Z, int Count)[] piles, Vector3 leaning) : Figure
{
    readonly Mesh coin = new Shape()
        .Lathe(10, (.3f, 0, edge), (.3f, .055f, gold), (.27f, .075f, gold)).At(0, .07f).Lathe(4, (.14f, 0, light), (.1f, .03f, light)).Mesh();
    static readonly Paint edge = 0xE59A12, gold = 0xFEDC1B, light = 0xFFF3A6;

    public override void Pose(Joint root, Motion m)
    {
        // Coins are .08 apart, just over the .075 of their body. A pile of 4 has them at 0, .08,
        // .16 and .24; the sideways shift starts again after three.
        foreach (var (x, z, count) in piles)
            for (int i = 0; i < count; i++) root.At(x + .012f * (i % 3), i * .08f, z, yaw: i * 31).Draw(coin);
        root.At(leaning.X, leaning.Y, leaning.Z, yaw: 10, pitch: -66).Draw(coin);
    }
}

[Figure("soft_s")]
public sealed class FewCoins() : Coins([(.02f, .1f, 4), (-.44f, -.2f, 1)], new(.42f, .26f, -.3f));

[Figure("soft_m")]
public sealed class ManyCoins() : Coins([(-.34f, .24f, 8), (.34f, .28f, 11), (0, -.12f, 5), (-.58f, -.34f, 2), (.58f, -.28f, 4)], new(.08f, .26f, -.56f));
