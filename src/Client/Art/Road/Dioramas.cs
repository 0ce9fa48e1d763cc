/*
 * Builds the ground, props, plants and toys of the regions on the survival road. Get makes a scene
 * on the first call and returns the same Diorama afterwards, so the view of the scene and that of
 * its toys share it. A builder fills two shapes, the flat soil and the props standing on it, and
 * turns them into meshes at the end. Plants and toys are only listed with their places, and the
 * views draw them. Places are measured from the middle, with positive z on the far side.
 */
using System.Numerics;
using Engine;
using Halden.Art.Field;
using static Halden.Art.Palette;

namespace Halden.Art.Road;

/// <summary>The scenes of the six regions, each made when it is first seen. The nexus in their middle is one cell in radius.</summary>
public static class Dioramas
{
    /// <summary>The radius of the soil within a foot's rim.</summary>
    public const float Radius = RoadLayout.FootRadius - .22f;

    static readonly Paint snow = new(Paint.Rgb(0xF4F7FF), Ground: 1);
    static readonly Paint hedge = 0x5FB35C, reed = new(Paint.Rgb(0x8FBF55), Sway: .12f);
    /// <summary>
    /// The position in this array is the region's number. Only the builders are stored, so nothing
    /// is built until a Value is asked for.
    /// </summary>
    static readonly Lazy<Diorama>[] all = [new(Lawn), new(Pond), new(Hedge), new(Quarry), new(Reeds), new(Hill)];

    /// <summary>
    /// A place outside 0 to 5 throws. Lazy runs a builder once, even when several threads ask
    /// together.
    /// </summary>
    public static Diorama Get(int place) => all[place].Value;

    static Diorama Lawn()
    {
        // Water and foam lie at different heights above the disc, or they would flicker through
        // each other. The foam is lower and .08 wider, so it shows as a rim.
        var soil = Disc(Grass.Shade(1.04f)).At(1.35f, .01f, -.95f).Add(Patch(.5f, Water))
            .At(1.35f, .005f, -.95f).Add(Patch(.58f, Foam));
        Strew(soil, Plants.Flower, (-1.9f, -.5f), (-.6f, -2.05f), (.9f, -1.95f), (2.1f, -.5f), (-1.45f, -1.55f), (-2, .2f));
        var can = new Shape()
            .Lathe(10,
                (.44f, 0, TinDark), (.44f, .07f, Tin), (.41f, .3f, Brass),
                (.4f, .38f, Tin), (.37f, .62f, TinDark), (.27f, .64f, IronDark))
            .Rod(new(0, .14f, -.35f), new(0, .56f, -1), .09f, Tin, .055f, 6)
            .Tube(5, .045f, .045f, Brass, new(0, .6f, -.2f), new(0, .86f, 0), new(0, .84f, .42f), new(0, .5f, .7f), new(0, .14f, .42f))
            .At(0, .53f, -.96f, pitch: -55).Lathe(8, (.06f, 0, Brass), (.2f, .14f, Brass), (.17f, .17f, BrassDark));
        var props = new Shape().At(1.75f, 0, .55f, yaw: 18).Add(can.Settle());
        // Eleven pales, from -78 to 42 degrees. Place and yaw use the same angle, so each pale and
        // its piece of rail face outwards.
        for (int angle = -78; angle <= 42; angle += 12)
        {
            var at = Around(angle, Radius - .2f);
            props.At(at.X, 0, at.Z, angle).Plate(.07f, Cream, (-.13f, 0), (.13f, 0), (.13f, .42f), (0, .56f), (-.13f, .42f))
                .At(at.X * 1.02f, .2f, at.Z * 1.02f, angle).Box(.52f, .08f, .05f, Stone);
        }
        // The toys are named by figure id. Figures looks them up when they are drawn, so a wrong
        // id shows only then, as a line in the log and a plain figure.
        return new(soil.Mesh(false), props.Mesh(), new(-1.65f, .55f),
            [new(Plants.Mushroom, -1.25f, 1.5f, .9f), new(Plants.Bush, 1.05f, 1.7f, 1.2f)],
            [new("mouse", -1.2f, -1.05f, 205), new("guard", .2f, -1.5f, 165)]);
    }

    static Diorama Pond()
    {
        var soil = Disc(Meadow.Shade(1.1f));
        (float X, float Z, float Size)[] pools =
            [(-1.35f, -.75f, .95f), (-.35f, -1.45f, .85f), (.7f, -1.45f, .72f), (-1.7f, .2f, .6f)];
        // Each pool is four discs, one above the other and mostly smaller: for a size of .95 they
        // are 1.09, 1.0, .95 and .59 in radius. The same layer has the same height in every pool,
        // so where pools overlap, the water of one covers the sand and foam of the other and they
        // run together.
        foreach (var (x, z, size) in pools)
            soil.At(x, .01f, z).Add(Patch(size + .14f, Sand)).At(x, .02f, z).Add(Patch(size + .05f, Foam))
                .At(x, .03f, z).Add(Patch(size, Water)).At(x, .04f, z).Add(Patch(size * .62f, WaterDeep));
        Strew(soil, Plants.Flower, (1.9f, -.7f), (.4f, 2), (1.75f, -1.3f));
        // This duck becomes part of the props' mesh and is not posed; the ducks listed as toys
        // below are.
        var props = new Shape().At(-1.85f, 0, 1).Add(Bulrushes(3))
            .At(.75f, .1f, -1.55f, 250, scale: 1.05f).Add(Units.Duck.Toy());
        return new(soil.Mesh(false), props.Mesh(), new(1.75f, .1f),
            [new(Plants.Round, 1.35f, 1.45f, 1.5f), new(Plants.Round, -.95f, 1.85f, 1.15f, 70), new(Plants.Bush, .2f, 2.1f, 1.2f)],
            [new("duck", -1.45f, -.6f, 140), new("duck", -.45f, -1.5f, 115)]);
    }

    static Diorama Hedge()
    {
        var soil = Disc(Meadow).At(0, .01f, 0).Add(Patch(1.75f, Sand));
        Strew(soil, Plants.Flower, (-1.2f, -1.8f), (.3f, -2.1f), (-1.9f, -1.05f));
        var props = new Shape();
        // Ten blocks, from -105 to 75 degrees. The rest of the circle stays open, and the arch
        // stands there.
        for (int angle = -105; angle <= 75; angle += 20)
        {
            var at = Around(angle, Radius - .38f);
            // Height and shade use different second arguments, 3 and 5, so that they do not both
            // come from the same hash.
            float height = .55f + .22f * Terrain.Hash(angle, 3);
            props.At(at.X, 0, at.Z, angle).Box(.82f, height, .55f, hedge.Shade(.92f + .16f * Terrain.Hash(angle, 5)), .1f)
                .At(at.X + .1f, height, at.Z - .12f).Ball(.08f, Blossom);
        }
        var arch = new Shape()
            .At(-.52f).Box(.38f, 1.15f, .36f, hedge, .07f).At(.52f).Box(.38f, 1.15f, .36f, hedge, .07f)
            .At(y: 1.1f)
            .Plate(.38f, hedge.Shade(1.15f), (-.72f, 0), (.72f, 0), (.6f, .25f), (.25f, .42f), (-.25f, .42f), (-.6f, .25f));
        // The square bends the row like the arch: from the left, the heights are 1.18, 1.30, 1.34,
        // 1.30 and 1.18. Comparing the remainder with 0 works for negative i too, where it can be
        // -1.
        for (int i = -2; i <= 2; i++) arch.At(.26f * i, 1.34f - .04f * i * i, -.22f).Ball(.085f, i % 2 == 0 ? Blossom : White);
        props.At(1.4f, 0, -1.45f, -20).Add(arch);
        return new(soil.Mesh(false), props.Settle(.4f).Mesh(), new(-1.35f, -.2f), [],
            [new("slinger", -.85f, -1.4f, 200), new("ram", .2f, -1.55f, 130)]);
    }

    static Diorama Quarry()
    {
        var soil = Disc(Sand.Shade(.96f)).At(-1.3f, .01f, 1).Add(Patch(.85f, SandDark));
        Strew(soil, Plants.Pebble, (.9f, -2), (2.05f, -.6f), (.3f, 2.1f), (-.3f, -2.1f), (1.6f, -1.5f));
        var props = new Shape();
        for (int i = 0; i < 17; i++)
        {
            // The rocks go outwards with the square root, from 0 to .85 at the last one, which
            // spreads them evenly. The height falls with the distance, from .78 in the middle to
            // .1 at the edge.
            float away = .85f * MathF.Sqrt(i / 16f);
            var at = Around(i * 137.5f, away);
            props.At(at.X - 1.3f, .1f + .8f * (.85f - away), at.Z + 1.1f, i * 40)
                .Ball(.24f + .14f * Terrain.Hash(i, 1), i % 3 == 0 ? RockDark : i % 3 == 1 ? Rock : Stone, 0, .7f);
        }
        // Track and cart are built straight, around their own origin, and then added to the props
        // as one piece, turned by -42 degrees.
        var rails = new Shape().At(-.24f, .04f).Box(.06f, .05f, 2.1f, Iron).At(.24f, .04f).Box(.06f, .05f, 2.1f, Iron);
        for (int i = -2; i <= 2; i++) rails.At(z: i * .44f).Box(.76f, .04f, .16f, WoodDark);
        rails.At(y: .2f).Box(.66f, .32f, .9f, Copper, .05f).At(y: .48f).Box(.74f, .06f, .98f, CopperDark, .02f)
            .At(-.08f, .56f, -.18f).Ball(.22f, Rock, 0, .7f).At(.1f, .56f, .16f, 50).Ball(.24f, Stone, 0, .7f);
        // The roll lays the lathe's axis across the track. One cylinder, from -.38 to .38, serves
        // as both wheels of an axle.
        foreach (float z in (float[])[-.26f, .26f])
            rails.At(0, .2f, z, roll: 90).Lathe(8, (.14f, -.38f, IronDark), (.14f, .38f, Brass));
        props.At(-1.3f, 0, -1, -42).Add(rails);
        return new(soil.Mesh(false), props.Mesh(), new(1.75f, .2f),
            [new(Plants.Rock, 1.3f, 1.55f, 1.7f, 40), new(Plants.Rock, .2f, 2, 1.1f)],
            [new("brute", 1.2f, -1.15f, 205), new("top", .15f, -1.6f, 180)]);
    }

    static Diorama Reeds()
    {
        var soil = Disc(Water).At(0, .005f, 0).Add(Patch(2.05f, WaterDeep));
        (float X, float Z, float Size)[] islands =
            [(0, .35f, 1.3f), (-1.55f, .2f, .62f), (1.6f, -1.2f, .36f), (-.75f, -1.15f, .62f)];
        // As in the pond, the same layer has the same height on every island, so the meadow of one
        // covers the shore of another where they overlap.
        foreach (var (x, z, size) in islands)
            soil.At(x, .01f, z).Add(Patch(size + .16f, Foam)).At(x, .02f, z)
                .Add(Patch(size + .09f, Sand)).At(x, .03f, z).Add(Patch(size, Meadow));
        var props = new Shape();
        (float X, float Z)[] clumps =
            [(1.8f, 1), (1.15f, 1.75f), (-1.3f, 1.6f), (2.1f, .15f), (-.2f, 2.1f), (-1.85f, -1), (.35f, -2.05f)];
        // The index is the seed, so the clumps differ from one another.
        foreach (var (i, (x, z)) in clumps.Index()) props.At(x, 0, z, scale: z < 0 ? .7f : 1.1f).Add(Bulrushes(i));
        // The bridge spans the water between the large island and the small one at (1.6, -1.2),
        // and the post and the horse each stand on an island. Whoever moves an island has to move
        // these too.
        return new(soil.Mesh(false), props.Mesh(), new(-1.6f, .25f), [new(Plants.Bridge, 1.1f, -.75f, 1, -45)],
            [new("horse", -.75f, -1.15f, 215), new("turtle", .45f, -1.4f, 130)]);
    }

    static Diorama Hill()
    {
        // Ice is a plain paint, so it is given Ground here to match the snow around it.
        var soil = Disc(snow).At(-.9f, .01f, -1.35f).Add(Patch(.7f, Ice with { Ground = 1 }));
        var lantern = new Shape()
            .Lathe(6, (.17f, 0, IronDark), (.07f, .12f, IronDark), (.055f, .62f, Iron), (.24f, .66f, IronDark))
            .Lathe(6, (.2f, .66f, Spark), (.32f, 1.12f, Spark))
            .Lathe(6, (.34f, 1.12f, IronDark), (.3f, 1.16f, White), (.07f, 1.3f, Brass), (0, 1.44f, Brass));
        // The lantern is set at .5 while the mound rises to .56, so its foot is sunk in the snow.
        // The snowman's balls overlap in the same way.
        var props = new Shape()
            .At(-1.35f, 0, .95f).Lathe(9, (.9f, 0, Ice), (.76f, .26f, White), (.42f, .5f, White), (0, .56f, White))
            .At(-1.35f, .5f, .95f).Add(lantern)
            .At(1.55f, .17f, -1.15f).Ball(.36f, White, 1, .65f).At(1.55f, .48f, -1.15f).Ball(.25f, White, 1, .65f)
            .At(1.55f, .6f, -1.12f).Lathe(7, (.2f, 0, Ink), (.2f, .02f, Cap), (.12f, .03f, Ink), (.12f, .17f, Ink))
            .At(1.5f, .48f, -1.36f, 15, -90).Lathe(5, (.05f, 0, Cap), (0, .26f, Cap));
        // Dressed once, and the mesh is shared by the three pines below.
        var pine = Season.Winter.Dress(Plants.Pine);
        return new(soil.Mesh(false), props.Mesh(), new(1.8f, .1f),
            [new(pine, 1.45f, 1.5f, 1.35f), new(pine, .5f, 2, 1.1f, 30), new(pine, -2, -.4f, .9f, 60)],
            [new("guard", .35f, -1.55f, 170), new("top", -.9f, -1.35f, 180)]);
    }

    /// <summary>
    /// The radius and the 16 sides have to match the innermost ring of the foot in DioramaView.
    /// </summary>
    static Shape Disc(Paint paint) => new Shape().Skin(16, (Radius, 0, paint), (0, 0, paint));
    static Shape Patch(float radius, Paint paint) => new Shape().Skin(14, (radius, 0, paint), (0, 0, paint));

    /// <summary>Degrees from the far side, clockwise.</summary>
    static Vector3 Around(float degrees, float radius)
    {
        // 0 degrees gives positive z and 90 gives positive x, which agrees with the yaw that
        // callers pass with the same angle.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(sin * radius, 0, cos * radius);
    }

    static void Strew(Shape soil, Shape what, params ReadOnlySpan<(float X, float Z)> places)
    {
        // The yaw comes from x, so that copies of one shape do not all face the same way, yet stay
        // the same on each run.
        foreach (var (x, z) in places) soil.At(x, .01f, z, x * 200, scale: 1.5f).Add(what);
    }

    static Shape Bulrushes(int seed)
    {
        var clump = new Shape();
        for (int i = 0; i < 7; i++)
        {
            // The stems stand in a spiral, .08 to about .21 from the middle, and the seed turns
            // the whole clump.
            var foot = Around(i * 137.5f + seed * 50, .08f * MathF.Sqrt(i + 1));
            // Doubling the foot's place puts the tip twice as far out, so the stems lean away from
            // each other.
            var tip = foot * 2 + new Vector3(0, .6f + .45f * Terrain.Hash(i, seed), 0);
            clump.Rod(foot, tip, .045f, reed.Shade(i % 2 == 0 ? 1 : .85f), .015f, 4);
            // Every other stem gets a head, between 68 and 92 hundredths of its length. The head
            // takes the reed's Sway, or it would part from its stem when that moves.
            if (i % 2 == 0)
                clump.Rod(
                    Vector3.Lerp(foot, tip, .68f), Vector3.Lerp(foot, tip, .92f), .075f, WoodDark with { Sway = reed.Sway });
        }
        return clump;
    }
}
