using System.Numerics;

namespace Halden.Art.Field;

/// <summary>
/// Where each soil lies, between the cells too. The cells are blurred and cut at one half, so that every edge is round;
/// heights are shares of a cell, above 0 inside.
/// </summary>
public sealed class Terrain
{
    /// <summary>Cells of forest around the map: enough for a maximised window on a monitor of 32 to 9.</summary>
    public const int Aside = 36, Beyond = 8;

    readonly Cover[,] cells;

    /// <param name="turf">What the map holds at a cell; asked once for each.</param>
    public Terrain(int width, int depth, Func<int, int, Cover> turf)
    {
        Width = width;
        Depth = depth;
        cells = new Cover[width + 2 * Aside + 4, depth + 2 * Beyond + 4];
        for (int x = 0; x < width; x++)
            for (int z = 0; z < depth; z++) cells[x + Aside + 2, z + Beyond + 2] = turf(x, z);
        LeadRiverOn(0, -1);
        LeadRiverOn(width - 1, 1);
    }

    public int Width { get; }
    public int Depth { get; }

    public Cover this[int x, int z] => cells[Math.Clamp(x + Aside + 2, 0, cells.GetLength(0) - 1), Math.Clamp(z + Beyond + 2, 0, cells.GetLength(1) - 1)];

    public float Water(float x, float z) => Blur(x, z, false) + .05f * Noise(x * 1.7f, z * 1.7f);

    /// <summary>Whatever is neither path nor water nor their banks.</summary>
    public float Green(float x, float z) => MathF.Min(.46f - Blur(x, z, true) + .05f * Noise(x * 2.3f, z * 2.3f), .33f - Water(x, z));

    /// <summary>The mown lawn, a rounded rectangle a little larger than the map.</summary>
    public float Mown(float x, float z)
    {
        const float round = .8f;
        Vector2 half = new(Width / 2f, Depth / 2f), over = Vector2.Max(Vector2.Abs(new Vector2(x, z) - half) - half + new Vector2(round - .12f), Vector2.Zero);
        return round - over.Length() + .03f * Noise(x * 2, z * 2);
    }

    /// <summary>Cells from the map's edge; negative on the map.</summary>
    public float Outside(float x, float z) => MathF.Max(MathF.Max(-x, x - Width), MathF.Max(-z, z - Depth));

    /// <summary>Whether neither path nor water reaches into a cell.</summary>
    public bool IsPlain(int x, int z)
    {
        for (int j = -1; j <= 1; j++)
            for (int i = -1; i <= 1; i++)
                if (this[x + i, z + j] is Cover.Path or Cover.Water or Cover.Bridge) return false;
        return true;
    }

    /// <summary>A number from 0 to 1 that a cell keeps for ever; it disturbs no other draw of the game.</summary>
    public static float Hash(int x, int z)
    {
        long h = x;
        h = h + 0xABCD1234 + (h << 15);
        h = h + 0x0987EFAB ^ h >> 11;
        h ^= z;
        h = h + 0x46AC12FD + (h << 7);
        h = h + 0xBE9730AF ^ h << 11;
        uint mixed = (uint)h * 2654435769;
        mixed = (mixed ^ mixed >> 15) * 2246822519;
        return (mixed ^ mixed >> 13) / (uint.MaxValue + 1f);
    }

    /// <summary>Soft noise from -1 to 1.</summary>
    public static float Noise(float x, float z)
    {
        int i = (int)MathF.Floor(x), j = (int)MathF.Floor(z);
        float u = x - i, v = z - j;
        (u, v) = (u * u * (3 - 2 * u), v * v * (3 - 2 * v));
        return float.Lerp(float.Lerp(Hash(i, j), Hash(i + 1, j), u), float.Lerp(Hash(i, j + 1), Hash(i + 1, j + 1), u), v) * 2 - 1;
    }

    /// <summary>A river that reaches the edge flows on through the forest in bends.</summary>
    void LeadRiverOn(int edge, int way)
    {
        int rows = 0;
        float middle = 0;
        for (int z = 0; z < Depth; z++)
            if (this[edge, z] == Cover.Water)
            {
                rows++;
                middle = middle + z + .5f;
            }
        if (rows == 0) return;
        for (int away = 1; away <= Aside + 2; away++)
        {
            float bend = way * (1.6f * MathF.Sin(away * .45f) + away * .12f), half = rows / 2f + .3f + .04f * away;
            for (int z = -Beyond; z < Depth + Beyond; z++)
                if (MathF.Abs(z + .5f - middle / rows + bend) < half) cells[edge + way * away + Aside + 2, z + Beyond + 2] = Cover.Water;
        }
    }

    /// <summary>The share of path or of water around a point; a bridge belongs to both.</summary>
    float Blur(float x, float z, bool path)
    {
        int cx = (int)MathF.Floor(x), cz = (int)MathF.Floor(z);
        float sum = 0;
        for (int j = -1; j <= 1; j++)
            for (int i = -1; i <= 1; i++)
            {
                var turf = this[cx + i, cz + j];
                if (turf == Cover.Bridge || turf == (path ? Cover.Path : Cover.Water)) sum += Weight(x - cx - i - .5f) * Weight(z - cz - j - .5f);
            }
        return sum;
        static float Weight(float offset) => MathF.Abs(offset) switch
        {
            < .5f and var d => .75f - d * d,
            < 1.5f and var d => (1.5f - d) * (1.5f - d) / 2,
            _ => 0,
        };
    }
}
