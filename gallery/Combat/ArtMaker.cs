/*
 * Turns figures into PNG files. Make picks the ids, and MakeCard or MakeThing poses a Still, aims
 * the shared camera with Look, measures the figure with Extent and fits it to the picture. Save
 * then draws a frame, removes the shown objects and writes the file. There is one scene and one
 * camera for all pictures, so a figure left in the scene would be measured and drawn with the next
 * one.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Newtonsoft.Json.Linq;
using SkiaSharp;

namespace Gallery.Combat;

/// <summary>Renders the still pictures that ship with the game from its figures: cards, units, prizes and the signs of the leagues.</summary>
sealed class ArtMaker : IDisposable
{
    const int size = 512;
    /// <summary>
    /// Colours of the tile under a card by rarity. A rarity in the data that has no entry here
    /// makes MakeCard throw.
    /// </summary>
    static readonly Dictionary<string, (Paint Top, Paint Side)> tiles = new()
    {
        ["common"] = (0xBFC4D8, 0x8A90AB),
        ["rare"] = (0x62DDB2, 0x2BA683),
        ["epic"] = (0xCDA3FF, 0x9A62E2),
    };

    readonly string folder;
    readonly Window window = new("Art", 64, 64);
    readonly App app = new(new Loop(TimeProvider.System), new Clipboard(), new(Directory.CreateTempSubdirectory("art").FullName), _ => { });
    /// <summary>
    /// Twice the size of the file in both directions, 1024 pixels for 512; Save scales it down,
    /// which smooths the edges.
    /// </summary>
    readonly Camera camera = new() { Target = new(size * 2, size * 2) };
    readonly SceneObject scene;

    public ArtMaker(string folder)
    {
        this.folder = folder;
        scene = app.Scenes.Replace("art");
        scene.Add(camera.Object);
        app.Screen.With(new LiveImage { Texture = camera.Target }.Fill()); // A picture that nobody sees is not drawn.
    }

    /// <summary>The files that have been written.</summary>
    public List<string> Written { get; } = [];

    /// <param name="isWanted">Is asked with the id of each figure.</param>
    /// <returns>Whether any of them has a picture.</returns>
    public bool Make(Func<string, bool> isWanted)
    {
        // Written grows over several calls, so the result compares with the count at the start of
        // this one.
        int before = Written.Count;
        foreach (string file in (string[])["towers", "spells", "pawns"])
            foreach (var card in JObject.Parse(Assets.Text($"data/{file}")!).Properties().Where(card => isWanted(card.Name)))
                MakeCard(card.Name, (string?)card.Value["rarity"] ?? "common", isSpell: file == "spells");
        string[] ids = [.. Figures.Ids.Where(isWanted)];
        // The prefix is cut off for the file name: league_tin becomes leagues/tin_view. The
        // smaller part, .88, leaves a wider margin than the other things have.
        foreach (string id in ids.Where(id => id.StartsWith("league_")))
            MakeThing(id, $"leagues/{id["league_".Length..]}_view", new(.35f), 24, .88f);
        // Takes the word before the first underscore, so chest_oak counts as a chest, and an id
        // without an underscore is compared whole.
        foreach (string id in ids.Where(id => id.Split('_')[0] is "chest" or "soft" or "hard" or "token"))
        {
            bool isChest = id.StartsWith("chest");
            MakeThing(id, $"art/{id}", new(.35f), isChest ? 180 : 0);
            if (isChest) MakeThing(id, $"art/{id}_open", new(.35f, Shot: 5), 180);
        }
        if (isWanted("nexus")) MakeThing("nexus", "art/nexus", new(.35f), 0);
        return Written.Count > before;
    }

    public void Dispose()
    {
        app.Dispose();
        window.Dispose();
    }

    /// <summary>
    /// Shows the figure on a tile seen on its corner, and a spell in a magic circle, as large as the room allows.
    /// </summary>
    void MakeCard(string id, string rarity, bool isSpell)
    {
        const float high = 2.07f, middle = .567f, widest = 1.72f, highest = 1.6f;
        var figure = Figures.Get(id);
        var (top, side) = tiles[rarity];
        // 24 is the camera's own turn in Look; 45 more brings a corner of the four-sided slab to
        // the front.
        var slab = isSpell ? MagicCircle() : new Shape().At(yaw: 24 + 45).Lathe(4, (.9f, -.17f, side), (.93f, -.02f, top), (.91f, 0, top));
        var tile = new Solid(slab.Mesh()) { Look = Appearance.Plain with { Matter = Matter.Ground } };
        var still = new Still(figure, new(figure is UnitFigure ? 1.08f : .35f, Aim: figure.ShownAim), figure.ShownTurn);
        still.Object.Pose.LocalPosition = new(0, figure.ShownHeight, 0);
        Look(33, new(0, middle, 0), high / 2);
        // Measured at scale 1 and before the tile is added, as Extent counts whatever is in the
        // scene.
        var (low, reach) = Extent(still);
        // Pixels for one unit of length, about 495, and the height in the picture of the ground
        // under the figure. The camera aims .567 above it, which at a pitch of 33 degrees is 235
        // pixels, so the foot lies at 512 - 235 = 277.
        float unit = size * 2 / high, foot = size - middle * MathF.Cos(float.DegreesToRadians(33)) * unit;
        // The tighter limit wins. A figure 400 pixels wide that reaches up to 700 could grow by
        // 851 / 400 = 2.13 in width but only by 633 / 423 = 1.5 in height, so it gets 1.5. Small
        // figures stop at 2.2.
        float scale = MathF.Min(widest * unit / (reach.X - low.X), highest * unit * .8f / (reach.Y - foot));
        still.Object.Pose.LocalScale = new(Math.Min(scale, 2.2f));
        scene.Add(tile.Object);
        Save($"cards/{id}", still, tile);
    }

    static Shape MagicCircle()
    {
        Paint night = 0x3A1670, light = (Paint)0xE9A8FF with { Glow = 1 };
        var circle = new Shape().Lathe(32, (.8f, -.04f, light), (.8f, -.02f, light), (.72f, -.02f, night), (.62f, -.02f, light), (.59f, -.02f, night));
        // The factors .91 and -.41 are the cosine and negative sine of 24 degrees: x runs sideways
        // as the camera sees it, and the stars face it.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-.72f, .5f), (-.55f, .95f), (.7f, .62f), (.78f, .25f)])
            circle.At(x * .91f, y, x * -.41f, yaw: 24)
                .Plate(.02f, light, (0, -.13f), (.03f, -.03f), (.1f, 0), (.03f, .03f), (0, .13f), (-.03f, .03f), (-.1f, 0), (-.03f, -.03f));
        return circle;
    }

    /// <summary>Shows the figure by itself, as large as the picture.</summary>
    void MakeThing(string id, string file, Motion motion, float turn, float part = .96f)
    {
        var still = new Still(Figures.Get(id), motion, turn);
        Look(28, Vector3.Zero, 3);
        var (low, high) = Extent(still);
        var place = camera.Object.Pose;
        // A first, wide view gives 512 / 3 = 171 pixels for a unit. The camera then moves along
        // its own axes to the middle of the figure and closes in. An extent from (400, 300) to
        // (700, 800) moves it by .22 both ways, and the longer side of 500 gives a Size of 500 /
        // 171 / 2 / .96 = 1.53.
        float unit = size / camera.Size;
        var away = ((low + high) / 2 - new Vector2(size)) / unit;
        place.LocalPosition += Vector3.Transform(new Vector3(away, 0), place.LocalRotation);
        camera.Size = Math.Max(high.X - low.X, high.Y - low.Y) / unit / 2 / part;
        Save(file, still);
    }

    void Look(float pitch, Vector3 at, float half)
    {
        camera.Object.Pose.LocalPosition = at;
        camera.Object.Pose.LocalRotation = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(24), float.DegreesToRadians(pitch), 0);
        camera.Size = half;
    }

    (Vector2 Low, Vector2 High) Extent(Still still)
    {
        scene.Add(still.Object);
        var list = new MeshList();
        app.World.Collect(camera, list);
        return list.Extent();
    }

    void Save(string name, params Visual[] shown)
    {
        window.Frame(app);
        // Only after the frame is drawn; the texture keeps the picture while the scene is emptied
        // for the next one.
        foreach (var visual in shown) visual.Object.Destroy();
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        surface.Canvas.DrawImage(camera.Target!.Image!.ToRasterImage(true), SKRect.Create(size, size), smooth);
        using var pixels = surface.PeekPixels()!;
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 9))!;
        string file = Path.Combine(folder, $"{name}.png");
        // Names such as art/nexus contain a folder, which may not exist yet. An existing file is
        // overwritten.
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, data.ToArray());
        Written.Add(file);
    }
}
