/*
 * Builds the ground of a terrain and furnishes it, then draws whatever the camera can see. The
 * constructor hands Furnish to Ground, which calls it for each cell right after laying that cell's
 * soil. Small things and patches go into the block's own shape and become part of the ground;
 * larger ones go through Put into the scenery list as shared meshes with a place each. Every
 * choice comes from hashes of the cell, so the same terrain always looks the same.
 */
using System.Numerics;
using Engine;
using Halden.Art.Effects;
using static Halden.Art.Palette;

namespace Halden.Art.Field;

/// <summary>The ground of a match with everything that grows and lies on it.</summary>
public sealed class Landscape : Visual
{
    static readonly Appearance soil = Appearance.Plain with { Matter = Matter.Ground }, plant = Appearance.Plain with { Outline = .6f };

    readonly Ground ground;
    readonly Season season;
    readonly List<(Mesh Mesh, Matrix4x4 Place)> scenery = [];

    /// <summary>
    /// Terrain and season must be set before Ground is made, because its constructor already calls
    /// Furnish, which reads both.
    /// </summary>
    public Landscape(Terrain terrain, Season? season = null)
    {
        Terrain = terrain;
        this.season = season ?? Season.Summer;
        ground = new(terrain, this.season, Furnish);
    }

    public Terrain Terrain { get; }
    /// <summary>Nothing that stands under it is drawn: treetops would pierce the clouds.</summary>
    public Fog? Fog { get; set; }
    protected override bool IsStill => true;

    protected override void Draw(Joint root)
    {
        var list = root.List;
        // Reach is 4.97 for blocks of 7 cells, a little over half their diagonal, so a block is
        // not dropped while a corner is still in view.
        foreach (var (mesh, middle) in ground.Blocks)
            if (list.Camera.Shows(middle, Ground.Reach)) list.Add(mesh, Matrix4x4.Identity, soil);
        // Without a fog the comparison with true still holds, and only the camera decides.
        foreach (var (mesh, place) in scenery)
            if (Fog?.Covers(place.Translation) != true && list.Camera.Shows(place.Translation, 1.5f))
                list.Add(mesh, place, plant);
    }

    protected override void Destroyed()
    {
        // Only the ground's meshes belong to this landscape. Those in the scenery are shared with
        // other fields through Plants and Season and must outlive it.
        foreach (var (mesh, _) in ground.Blocks) mesh.Dispose();
    }

    void Furnish(Shape shape, int x, int z)
    {
        // The same b and c shift the spot by up to .35 from the cell's middle and later pick kinds
        // and sizes.
        float a = Terrain.Hash(x, z), b = Terrain.Hash(x + 71, z), c = Terrain.Hash(x, z + 53);
        Vector3 middle = new(x + .5f, 0, z + .5f), aside = middle + new Vector3(b - .5f, 0, c - .5f) * .7f;
        switch (Terrain[x, z])
        {
            // This case must stand before the three single ones, which would otherwise take the
            // thickets too.
            case Cover.Tree or Cover.Rock or Cover.Mushroom when IsThicket(x, z): Scatter(shape, x, z); break;
            case Cover.Tree: Put(Plants.Pine, middle, 1, a * 360); break;
            case Cover.Rock: Put(Plants.Rock, middle, 1.1f, a * 40); break;
            case Cover.Mushroom: Put(Plants.Mushroom, middle, 1.1f); break;
            case Cover.Bridge: Put(Plants.Bridge, middle); break;
            case Cover.Water when a < .35f && Terrain.Water(aside.X, aside.Z) > .75f: Put(Plants.Lily, aside, 1, a * 360); break;
            case Cover.Path:
                // Three pebbles at most: a spot too near the path's edge is left out. Their height
                // of -.095 is just above the sand, which lies at -.10.
                for (int i = 0; i < 3; i++)
                {
                    Vector3 at = middle + new Vector3(Terrain.Hash(x * 3 + i, z) - .5f, 0, Terrain.Hash(x, z * 3 + i) - .5f);
                    float size = .05f + .09f * Terrain.Hash(x + i, z + i);
                    var paint = Sand.Shade(i == 0 ? 1.06f : .9f);
                    if (Terrain.Green(at.X, at.Z) < -.12f) Blot(shape, at with { Y = -.095f }, size, paint, a * 6);
                }
                break;
            // The shifted spot is tested, not the cell, since an edge may run through the cell.
            case Cover.Grass when Terrain.Green(aside.X, aside.Z) > .25f:
                if (b < .3f) Blot(shape, aside with { Y = .003f }, .2f + .2f * c, Grass.Shade(1.05f), a * 6);
                // Below .1 a flower, below .14 a pebble, below .4 a tuft, and nothing above.
                if (a < .4f) Strew(shape, a < .1f ? Plants.Flower : a < .14f ? Plants.Pebble : Plants.Tuft, aside, .9f + .4f * c);
                break;
            case Cover.Wild when Terrain.Green(aside.X, aside.Z) > .22f:
                float far = Terrain.Outside(middle.X, middle.Z);
                // The first row around the map has a far of .5 and so gets neither trees nor
                // rocks. In the second, at 1.5, a tree needs a below .435; the limit grows to .6
                // from 4.8 on.
                if (far > 1 && a < MathF.Min(.36f + far * .05f, .6f)) Put(b < .62f ? Plants.Pine : Plants.Round, aside, 1 + .5f * c, a * 900);
                else if (far > .9f && a > .8f) Put(b < .35f ? Plants.Rock : b < .55f ? Plants.Mushroom : Plants.Bush, aside, .8f + .4f * c, a * 900);
                else if (a > .45f) Strew(shape, a > .6f ? Plants.Tuft : Plants.Flower, aside, 1 + .4f * c);
                break;
        }
    }

    /// <summary>
    /// The height of the spot is ignored: a mesh that belongs lower, such as the lily, carries its
    /// depth in itself.
    /// </summary>
    public void Put(Mesh what, Vector3 at, float scale = 1, float turn = 0) =>
        scenery.Add((season.Dress(what), Shape.Place(at.X, 0, at.Z, turn, 0, 0, scale)));

    /// <summary>A blocked cell among others of its kind, where plants in the middles of their cells would stand in rows.</summary>
    bool IsThicket(int x, int z)
    {
        int blocked = 0;
        for (int j = -1; j <= 1; j++)
            for (int i = -1; i <= 1; i++)
                if (Terrain[x + i, z + j] is Cover.Tree or Cover.Rock or Cover.Mushroom) blocked++;
        // The cell counts itself, so it takes two blocked neighbours, diagonal ones included; a
        // mere pair stays in the middles of its cells.
        return blocked > 2;
    }

    /// <summary>Beside the cell's middle and in a size of its own, on undergrowth that hides the mown squares.</summary>
    void Scatter(Shape shape, int x, int z)
    {
        float turn = Terrain.Hash(x, z), kind = Terrain.Hash(x + 17, z + 5), size = Terrain.Hash(x + 3, z + 29);
        var middle = new Vector3(x + .5f, 0, z + .5f);
        var offset = new Vector3(Terrain.Hash(x + 71, z) - .5f, 0, Terrain.Hash(x, z + 53) - .5f) * .7f;
        var plant = Terrain[x, z] switch
        {
            Cover.Tree => kind < .66f ? Plants.Pine : Plants.Round,
            Cover.Rock => Plants.Rock,
            _ => Plants.Mushroom,
        };
        // Only where no path or water is near, as the patch reaches beyond its cell and would hang
        // over a bank. At .006 it covers the lawn and the patches at .003.
        if (Terrain.IsPlain(x, z)) Blot(shape, middle with { Y = .006f }, .8f, Meadow, turn * 6);
        Put(plant, middle + offset, .85f + .55f * size, plant == Plants.Mushroom ? 0 : turn * 900);
        // About two in five get a smaller companion on the opposite side of the middle.
        if (size < .4f) Put(plant == Plants.Rock ? plant : Plants.Bush, middle - offset, .6f + size, turn * 500);
    }

    /// <summary>
    /// Merged into the block's mesh, so it takes the season's paint and the soil's appearance with
    /// it, and Fog does not hide it.
    /// </summary>
    static void Strew(Shape shape, Shape what, Vector3 at, float scale) => shape.Add(what, Shape.Place(at.X, 0, at.Z, 0, 0, 0, scale));

    /// <summary>A flat patch of another shade.</summary>
    static void Blot(Shape shape, Vector3 at, float radius, Paint paint, float turn)
    {
        Vector3 Rim(int i)
        {
            var (sin, cos) = MathF.SinCos(turn + i * MathF.Tau / 7);
            // With i % 7 the last corner gets the same hash as the first, which closes the rim.
            return at + new Vector3(sin, 0, cos * .8f) * radius * (.85f + .3f * Terrain.Hash(i % 7, (int)(turn * 99)));
        }
        for (int i = 0; i < 7; i++) shape.Triangle(at, Rim(i), Rim(i + 1), paint);
    }
}
