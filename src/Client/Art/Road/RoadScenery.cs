/*
 * Builds and draws the ground of the road with its plants. The first visible Draw calls Lay, which
 * puts lawn, path, shadows and small plants into one mesh and fills the list of larger plants;
 * later draws reuse both. Wildness decides where lawn turns to forest, Darkness how much dusk a
 * point gets, and RoadLayout where the path runs. ScreenOffsets and BorderWidth are read only
 * while laying, so they must be set before the first visible Draw.
 */
using System.Numerics;
using Engine;
using Halden.Art.Field;
using static Halden.Art.Palette;
using static Halden.Art.Road.RoadLayout;

namespace Halden.Art.Road;

/// <summary>A sand path that winds up a mown lawn, between two edges of a forest that grows darker outwards.</summary>
public sealed class RoadScenery : Visual
{
    /// <summary>
    /// The steps into which Plant rounds Darkness. As that ends at .78, the darkest step in use is
    /// 4 (.78 * 5 = 3.9).
    /// </summary>
    const int shades = 5;
    const float pathWidth = .85f;
    static readonly Vector4 dusk = Paint.Rgb(0x123B46);
    static readonly Appearance soil = Appearance.Plain with { Matter = Matter.Ground };
    static readonly Appearance plant = Appearance.Plain with { Outline = .6f };

    /// <summary>
    /// Owns one repainted copy for each plant and shade, so that many plants share a mesh.
    /// </summary>
    readonly Dictionary<(Mesh Plant, int Shade), Mesh> darkened = [];
    readonly List<(Mesh Mesh, Matrix4x4 Place)> plants = [];
    Mesh? ground;

    /// <summary>The share of the picture's width, at each side, that lies in full dusk.</summary>
    public float ScreenOffsets { get; set; }
    /// <summary>The share of the picture's width in which the ground fades out at each side.</summary>
    public float BorderWidth { get; set; }

    protected override bool IsStill => true;

    protected override void Draw(Joint root)
    {
        var list = root.List;
        if (!list.Camera.Shows(root.Place.Translation, End)) return;
        // Also fills plants, so it must come before the loop below and run only once, or each
        // plant would be listed twice.
        ground ??= Lay();
        list.Add(ground, root.Place, soil);
        foreach (var (mesh, place) in plants)
            if (list.Camera.Shows(root.Place.Translation + place.Translation, 2)) list.Add(mesh, place * root.Place, plant);
    }

    protected override void Destroyed()
    {
        // Frees the ground, if it was ever laid, and the repainted copies. The meshes in Plants
        // are only borrowed and stay alive.
        ground?.Dispose();
        foreach (var mesh in darkened.Values) mesh.Dispose();
    }

    Mesh Lay()
    {
        var shape = new Shape();
        Mow(shape);
        // From wide to narrow, each band lies .01 above the last, so the sand covers the middle
        // and leaves the darker rims in sight. The shadows go above them all at .04.
        Band(shape, pathWidth + .14f, .01f, Sod);
        Band(shape, pathWidth, .02f, SandDark);
        Band(shape, pathWidth - .1f, .03f, Sand);
        for (int i = 0; i < Places; i++)
        {
            var foot = Place(i);
            var shadow = Grass with { Color = Grass.Color * new Vector4(.6f, .62f, .8f, 1) };
            shape.At(foot.X + .3f, Lawn + .04f, foot.Z + .02f).Skin(16, (FootRadius + .2f, 0, shadow), (0, 0, shadow));
        }
        // One try for each cell of 1 by 1: 55 rows of 16.
        for (int z = (int)Start; z < End; z++)
            for (int x = -8; x < 8; x++) Furnish(shape, x, z);
        return shape.Mesh(false);
    }

    /// <summary>Stripes across the lawn, as a mower leaves them.</summary>
    void Mow(Shape shape)
    {
        const float stripe = 1.4f;
        // BorderWidth is a share of the whole width, hence the 2: .05 gives 7.4 * .9 = 6.66. The
        // columns rise from left to right as long as this lies between 6.2 and HalfWidth.
        float border = HalfWidth * (1 - 2 * BorderWidth);
        float[] columns = [-HalfWidth, -border, -6.2f, -5, -3.8f, -2.4f, 0, 2.4f, 3.8f, 5, 6.2f, border, HalfWidth];
        for (int row = 0; Start + row * stripe < End; row++)
            for (int i = 1; i < columns.Length; i++)
            {
                float near = Start + row * stripe, far = near + stripe;
                Vector3 a = new(columns[i - 1], Lawn, near), b = a with { Z = far };
                Vector3 c = b with { X = columns[i] }, d = c with { Z = near };
                // Colours are worked out per corner and blend across the triangles, so
                // neighbouring columns of a stripe meet without a seam.
                Paint At(Vector3 corner) => Soil(row % 2 == 0 ? Grass : GrassOdd.Shade(.97f), corner);
                shape.Triangle(a, b, c, At(a), At(b), At(c)).Triangle(a, c, d, At(a), At(c), At(d));
            }
    }

    Paint Soil(Paint lawn, Vector3 at)
    {
        // The lawn turns into meadow while Wildness goes from -1 to 1; at 0 it is half of each.
        var color = Vector4.Lerp(lawn.Color, MeadowFar.Color, Math.Clamp(Wildness(at.X, at.Z) / 2 + .5f, 0, 1));
        // Only corners on the outermost edge get alpha 0, so the fade runs across the outermost
        // column, from border to HalfWidth.
        return lawn with { Color = Vector4.Lerp(color, dusk, Darkness(at.X, at.Z)) with { W = MathF.Abs(at.X) < HalfWidth ? 1 : 0 } };
    }

    /// <summary>How deep a point lies in the forest; negative on the lawn, which leans towards the path.</summary>
    static float Wildness(float x, float z) => Math.Max(MathF.Abs(x - .42f * PathAt(z)) - 4.9f, z - Place(Places - 1).Z - 3.6f);

    /// <summary>
    /// Takes the stronger of two ramps: one over the last 2.6 before full at the sides, one from z
    /// 38.5 to 43.5 at the far end. With ScreenOffsets 0, x = 6.1 lies halfway from 4.8 to 7.4 and
    /// gives .39. The factor .78 leaves some of the own colour even in full dusk.
    /// </summary>
    float Darkness(float x, float z)
    {
        float full = HalfWidth * (1 - ScreenOffsets), begin = full - 2.6f;
        float aside = (MathF.Abs(x) - begin) / (full - begin), beyond = (z - End + 6.5f) / 5;
        return .78f * Math.Clamp(Math.Max(aside, beyond), 0, 1);
    }

    /// <summary>
    /// Lays a strip along the path, half wide to each side. Each quad starts with the edge points
    /// the last one ended on, so there are no gaps.
    /// </summary>
    static void Band(Shape shape, float half, float height, Paint paint)
    {
        const float step = .35f;
        shape.At();
        for (float z = Start; z < Place(Places - 1).Z; z += step)
            shape.Quad(Edge(z, -1), Edge(z + step, -1), Edge(z + step, 1), Edge(z, 1), paint);

        Vector3 Edge(float z, int side)
        {
            // The path's direction, from two points .01 apart. Going sideways from it, and not
            // just along x, keeps the width even in the bends.
            var along = Vector2.Normalize(new(PathAt(z + .01f) - PathAt(z), .01f));
            float away = side * (half + .09f * Terrain.Noise(z * 1.3f, side * 5));
            return new(PathAt(z) + along.Y * away, Lawn + height, z - along.X * away);
        }
    }

    /// <summary>
    /// Chooses at most one thing for a cell, from hashes of its column and row. The order of the
    /// cases matters: pebbles on the path come first, then a bare strip up to 1.2 from its middle,
    /// then forest, its fringe and the open lawn. Trees and fringe plants go through Plant to be
    /// darkened; the rest becomes part of the ground mesh.
    /// </summary>
    void Furnish(Shape shape, int column, int row)
    {
        float chance = Terrain.Hash(column, row), kind = Terrain.Hash(column + 71, row), size = Terrain.Hash(column, row + 53);
        float x = column + .1f + .8f * Terrain.Hash(column + 13, row + 7);
        float z = row + .1f + .8f * Terrain.Hash(column + 29, row + 91);
        float clearance = Clearance(x, z), wildness = Wildness(x, z);
        if (clearance < pathWidth - .25f) shape.At(x, Lawn + .03f, z, chance * 360, scale: 1.2f).Add(Plants.Pebble);
        else if (clearance < pathWidth + .35f) return;
        else if (wildness > 0 && clearance > 1.6f)
        {
            if (chance < .72f) Plant(kind < .68f ? Plants.Pine : Plants.Round, x, z, 1.25f + .7f * size, chance * 900);
        }
        else if (wildness > -1.3f && clearance > 1.4f && chance < .38f)
            Plant(kind < .6f ? Plants.Bush : kind < .8f ? Plants.Mushroom : Plants.Rock, x, z, 1.1f + .6f * size, chance * 900);
        else if (chance > .45f && wildness < 0)
            shape.Add(kind < .42f ? Plants.Flower : Plants.Tuft, Upright(x, z, 1.4f + .6f * size, 0));
    }

    void Plant(Mesh mesh, float x, float z, float size, float turn)
    {
        int shade = (int)MathF.Round(Darkness(x, z) * shades);
        if (!darkened.TryGetValue((mesh, shade), out var dark))
        {
            // The cast keeps this from being a whole-number division, which would give 0 for each
            // shade below 5. Shade 2 mixes in .4 of dusk.
            dark = mesh.Repaint(color => Vector4.Lerp(color, dusk, (float)shade / shades));
            darkened[(mesh, shade)] = dark;
        }
        plants.Add((dark, Upright(x, z, size, turn)));
    }

    /// <summary>
    /// The stretch comes first, so it acts along the plant's own height before the plant is turned
    /// and placed.
    /// </summary>
    static Matrix4x4 Upright(float x, float z, float size, float turn) =>
        Matrix4x4.CreateScale(1, RoadPiece.Tall, 1) * Shape.Place(x, Lawn, z, turn, scale: size);
}
