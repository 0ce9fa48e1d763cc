using System.Numerics;
using Engine;
using Halden.Art.Field;

namespace Halden.Art.Effects;

/// <summary>
/// Clouds over every cell that the player has not seen yet, and on beyond the map. They melt when he sees the cell.
/// </summary>
public sealed class Fog : Visual
{
    /// <summary>Unscaled seconds: a lesson stops the match to speak of the clouds that a tower has just lifted.</summary>
    const float melting = .6f;
    /// <summary>Above the towers.</summary>
    const float height = 1.15f;
    /// <summary>Of the battle's camera: cells along the ground for each cell of height.</summary>
    const float slant = .78f;
    /// <summary>Cells beyond the map that clear together with its edge.</summary>
    const int verge = 1;

    [ZInject] readonly Clock clock = null!;

    readonly int width, depth;
    readonly bool[] seen;
    readonly Bank bank;
    readonly List<(int X, int Z, double Since)> melted = [];

    public Fog(int width, int depth)
    {
        this.width = width;
        this.depth = depth;
        seen = new bool[(width + 2 * verge) * (depth + 2 * verge)];
        bank = new(this);
        this.With(bank);
    }

    /// <summary>The cell stays revealed for the rest of the match.</summary>
    public void Reveal(int x, int z)
    {
        for (int j = z == 0 ? -verge : z; j <= (z == depth - 1 ? z + verge : z); j++)
            for (int i = x == 0 ? -verge : x; i <= (x == width - 1 ? x + verge : x); i++)
            {
                if (IsSeen(i, j)) continue;
                melted.Add((i, j, clock.Unscaled));
                seen[Index(i, j)] = true;
                bank.RedrawStill();
            }
    }

    public bool Covers(Vector3 point) => !IsSeen((int)MathF.Floor(point.X), (int)MathF.Floor(point.Z));

    protected override void Draw(Joint root)
    {
        int gone = 0;
        foreach (var (x, z, since) in melted)
        {
            float part = (float)(clock.Unscaled - since) / melting;
            if (part >= 1) gone++;
            else Puff(root.List, x, z, 1 - part * part);
        }
        melted.RemoveRange(0, gone);
    }

    /// <summary>The point at height y that hides this point of the ground from the battle's camera.</summary>
    static Vector3 Above(float x, float z, float y) => new(x, y, z - y * slant);

    int Index(int x, int z) => (z + verge) * (width + 2 * verge) + x + verge;
    bool IsSeen(int x, int z) => x >= -verge && z >= -verge && x < width + verge && z < depth + verge && seen[Index(x, z)];

    bool IsAtEdge(int x, int z)
    {
        for (int j = -1; j <= 1; j++)
            for (int i = -1; i <= 1; i++)
                if (IsSeen(x + i, z + j)) return true;
        return false;
    }

    /// <summary>Each lies a little beside its cell's middle and has a size of its own, so that they form no rows.</summary>
    /// <param name="lift">Raises it towards the viewer, so that it covers the same ground but higher trees.</param>
    void Puff(MeshList list, int x, int z, float scale, float lift = 0)
    {
        float a = Terrain.Hash(x, z), b = Terrain.Hash(x + 71, z), c = Terrain.Hash(x, z + 53);
        float drift = MathF.Sin((float)(clock.Scaled % 3600) * .5f + a * 40), size = scale * (.7f + .22f * c + .02f * drift);
        var middle = Above(x + .3f + .4f * a + .05f * drift, z + .3f + .4f * b, height + lift + .2f * (c - .5f));
        var place = Shape.Place(middle.X, middle.Y, middle.Z, a * 900, scale: size);
        list.Add(Clouds.Puff, place, Clouds.Look(.45f + .35f * Terrain.Noise(x * .3f, z * .3f) + .2f * c));
    }

    /// <summary>The clouds that stay: small ones along the edge, and behind them a closed sheet with large ones.</summary>
    sealed class Bank(Fog fog) : Visual
    {
        protected override bool IsStill => true;

        protected override void Draw(Joint root)
        {
            const int margin = 2;
            var camera = root.List.Camera;
            Vector3 low = camera.ToGround(Vector2.Zero), high = camera.ToGround(camera.Pixels);
            for (int z = (int)low.Z - margin; z < high.Z + margin; z++)
                for (int x = (int)low.X - margin; x < high.X + margin; x++)
                    if (!fog.IsSeen(x, z)) Cover(root.List, x, z);
        }

        void Cover(MeshList list, int x, int z)
        {
            const float sunk = .1f, lift = .4f;
            if (fog.IsAtEdge(x, z))
            {
                fog.Puff(list, x, z, 1);
                return;
            }
            list.Add(Clouds.Sheet, Matrix4x4.CreateTranslation(Above(x + .5f, z + .5f, height - sunk)), Clouds.Look(0));
            float chance = Terrain.Hash(x + 19, z + 37);
            if (chance < .6f) fog.Puff(list, x, z, 1.7f - 1.1f * chance, lift);
        }
    }
}
