/*
 * Draws a slate with a chalk ring and a cross on it, while a stick of chalk travels round the
 * ring; Ring builds the uneven strokes once for each figure, and Pose moves only the stick.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

/// <summary>A ring drawn on a slate. Nobody may build inside.</summary>
[Figure("chalk_ring")]
public sealed class ChalkRing : Figure
{
    static readonly Paint chalk = White with { Glow = .8f }, slate = 0x4B5470;

    readonly Mesh board = new Shape().Lathe(12, (.6f, 0, Wood), (.62f, .07f, WoodLight), (.55f, .08f, slate), (.54f, .065f, slate)).Mesh();
    readonly Mesh ring = Ring();
    readonly Mesh stick = new Shape().Lathe(7, (.05f, 0, chalk), (.085f, .05f, White), (.09f, .36f, Team), (.09f, .4f, TeamStriped), (.09f, .72f, Team)).Mesh();

    public override void Pose(Joint root, Motion m)
    {
        root.Draw(board);
        root.At(y: .085f).Draw(ring);
        float turn = m.Time * 50;
        // Turns, steps out to the ring's radius, then turns back by the same angle, so the stick
        // circles in 7.2 seconds without spinning and only sways a little.
        root.At(y: .09f, yaw: turn).At(0, 0, .39f).At(yaw: -turn + 8 * Wave(m.Time, 2), roll: -24, pitch: 14).Draw(stick);
    }

    /// <summary>Drawn by hand: strokes of uneven width, and a cross inside.</summary>
    static Mesh Ring()
    {
        var ring = new Shape();
        for (int i = 0; i < 26; i++)
        {
            float turn = i * 360 / 26f, far = .39f + .008f * (i % 3);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
            // The extra 90 degrees lay each stroke along the ring; odd ones are 5 degrees askew.
            ring.At(far * sin, 0, far * cos, yaw: turn + 90 + i % 2 * 5).Box(.05f + .015f * (i % 4), .012f, .1f, chalk);
        }
        return ring.At(yaw: 45).Box(.07f, .012f, .36f, chalk).At(yaw: -42).Box(.06f, .013f, .38f, chalk).Mesh(false);
    }
}
