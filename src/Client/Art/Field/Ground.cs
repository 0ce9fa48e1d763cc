using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Field;

/// <summary>The soils of a terrain as still meshes, from the lawn down to the river's bed, each cut out along its edge.</summary>
public sealed class Ground
{
    /// <summary>Cells along a side of one mesh.</summary>
    const int block = 7;
    /// <summary>Of the forest's floor, in whole cells and in cut ones alike: a step between them would show as a seam.</summary>
    const float wildHeight = -.01f;

    readonly Terrain terrain;

    public Ground(Terrain terrain, Season season, Action<Shape, int, int> furnish)
    {
        this.terrain = terrain;
        for (int z = -Terrain.Beyond; z < terrain.Depth + Terrain.Beyond; z += block)
            for (int x = -Terrain.Aside; x < terrain.Width + Terrain.Aside; x += block)
            {
                var shape = new Shape();
                for (int j = z; j < Math.Min(z + block, terrain.Depth + Terrain.Beyond); j++)
                    for (int i = x; i < Math.Min(x + block, terrain.Width + Terrain.Aside); i++)
                    {
                        Cover(shape, i, j);
                        furnish(shape, i, j);
                    }
                Blocks.Add((season.Paint(shape.Mesh(false)), new(x + block / 2f, 0, z + block / 2f)));
            }
    }

    public List<(Mesh Mesh, Vector3 Middle)> Blocks { get; } = [];

    /// <summary>How far a block reaches from its middle.</summary>
    public const float Reach = block * .71f;

    /// <summary>Lays the soils of a cell from the top down and ends with the first that covers it.</summary>
    void Cover(Shape shape, int x, int z)
    {
        Paint lawn = (x + z & 1) == 0 ? Grass : GrassOdd;
        float outside = terrain.Outside(x + .5f, z + .5f);
        if (terrain.IsPlain(x, z) && MathF.Abs(outside + .1f) > .9f)
        {
            // Nothing is cut here: one square will do.
            float y = outside < 0 ? 0 : wildHeight;
            Vector3 a = new(x, y, z), b = new(x, y, z + 1), c = new(x + 1, y, z + 1), d = new(x + 1, y, z);
            if (outside < 0) shape.Quad(a, b, c, d, lawn);
            else shape.Triangle(a, b, c, Wild(a), Wild(b), Wild(c)).Triangle(a, c, d, Wild(a), Wild(c), Wild(d));
            return;
        }
        float Lip(float x, float z) => terrain.Green(x, z) - .05f;
        if (Cut(shape, x, z, 0, 0, _ => lawn, Sod, (x, z) => MathF.Min(Lip(x, z), terrain.Mown(x, z)))) return;
        Cut(shape, x, z, -.005f, -.005f, _ => Sod, Sod, (x, z) => MathF.Min(Lip(x, z), terrain.Mown(x, z) + .05f));
        if (Cut(shape, x, z, wildHeight, -.03f, Wild, Sod, Lip)) return;
        if (Cut(shape, x, z, -.03f, -.1f, _ => Sod, SandDark, terrain.Green)) return;
        if (Cut(shape, x, z, -.10f, -.2f, _ => Sand, SandDark, (x, z) => .5f - terrain.Water(x, z))) return;
        if (Cut(shape, x, z, -.17f, -.17f, _ => WaterDeep, Foam, (x, z) => terrain.Water(x, z) - .76f, true)) return;
        if (Cut(shape, x, z, -.18f, -.18f, _ => Water, Foam, (x, z) => terrain.Water(x, z) - .57f, true)) return;
        Cut(shape, x, z, -.19f, -.19f, _ => Foam, Foam, (x, z) => terrain.Water(x, z) - .44f, true);
    }

    /// <summary>The forest's floor, darker away from the map so that the eye stays on it.</summary>
    Paint Wild(Vector3 at)
    {
        float far = Math.Clamp((terrain.Outside(at.X, at.Z) - .5f) / 7, 0, 1);
        return Meadow with { Color = Vector4.Lerp(Meadow.Color, MeadowFar.Color, far) * (1 + .05f * Terrain.Noise(at.X * .6f, at.Z * .6f)) };
    }

    /// <summary>Adds the part of a cell where the height is above 0, with a wall along the cut down to the foot. Says whether that is all of it.</summary>
    static bool Cut(
        Shape shape, int cx, int cz, float y, float foot,
        Func<Vector3, Paint> top, Paint wall, Func<float, float, float> height, bool ripple = false)
    {
        int parts = ripple ? 2 : 4, inside = 0;
        Span<(Vector3 Point, float Height)> grid = stackalloc (Vector3, float)[(parts + 1) * (parts + 1)];
        for (int i = 0; i < grid.Length; i++)
        {
            int gx = cx * parts + i % (parts + 1), gz = cz * parts + i / (parts + 1);
            float x = gx / (float)parts, z = gz / (float)parts;
            if (ripple) (x, z) = (x + .24f * (Terrain.Hash(gx, gz) - .5f), z + .24f * (Terrain.Hash(gz, gx + 9) - .5f));
            grid[i] = (new(x, y, z), height(x, z));
            if (grid[i].Height > 0) inside++;
        }
        if (inside == 0) return false;
        Span<(Vector3 Point, bool Cut)> edge = stackalloc (Vector3, bool)[8];
        if (inside == grid.Length && !ripple) parts = 1;
        int stride = (int)MathF.Sqrt(grid.Length), reach = (stride - 1) / parts;
        for (int j = 0; j < parts; j++)
            for (int i = 0, run = 1; i < parts; i += run)
            {
                // Whole squares of a row become one.
                for (run = 0; !ripple && i + run < parts && IsWhole(grid, i + run, j); run++) { }
                if (run > 0)
                {
                    Vector3 a = grid[Corner(0, i, j)].Point, b = grid[Corner(1, i, j)].Point;
                    Vector3 c = grid[Corner(2, i + run - 1, j)].Point, d = grid[Corner(3, i + run - 1, j)].Point;
                    Paint first = top(a), third = top(c);
                    shape.Triangle(a, b, c, first, top(b), third).Triangle(a, c, d, first, third, top(d));
                    continue;
                }
                run = 1;
                int count = 0;
                for (int k = 0; k < 4; k++)
                {
                    var (a, above) = grid[Corner(k, i, j)];
                    var (b, next) = grid[Corner(k + 1, i, j)];
                    if (above > 0) edge[count++] = (a, false);
                    if (above > 0 != next > 0) edge[count++] = (Vector3.Lerp(a, b, above / (above - next)), true);
                }
                for (int k = 2; k < count; k++)
                {
                    var (a, b, c) = (edge[0].Point, edge[k - 1].Point, edge[k].Point);
                    if (ripple) shape.Triangle(a, b, c, top(a) with { Sway = .02f + .98f * Terrain.Hash((int)(a.X * 99) + k, (int)(b.Z * 99)) });
                    else shape.Triangle(a, b, c, top(a), top(b), top(c));
                }
                if (foot == y) continue;
                for (int k = 0; k < count; k++)
                {
                    var (p, cut) = edge[k];
                    var (q, next) = edge[(k + 1) % count];
                    if (cut && next) shape.Quad(p with { Y = foot }, q with { Y = foot }, q, p, wall);
                }
            }
        return inside == grid.Length;

        bool IsWhole(ReadOnlySpan<(Vector3 Point, float Height)> grid, int i, int j)
        {
            for (int k = 0; k < 4; k++)
                if (grid[Corner(k, i, j)].Height <= 0) return false;
            return true;
        }

        int Corner(int k, int i, int j) => (k & 3) switch
        {
            0 => j * reach * stride + i * reach,
            1 => (j + 1) * reach * stride + i * reach,
            2 => (j + 1) * reach * stride + (i + 1) * reach,
            _ => j * reach * stride + (i + 1) * reach,
        };
    }
}
