/*
 * Draws small scenes from flat polygons and hands them out already standing on a tile. The two
 * lookups choose the tile's colours by name; OnTile then calls Draw, which chooses the things by
 * the same name. The helpers take the point where a thing meets the ground and build upwards from
 * it, mostly with a light left and a dark right side.
 */
using Engine;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>What grows or stands on the tile of a map's or a biome's preview.</summary>
sealed record Landscape(string Name) : Sprite
{
    static readonly SKColor lawn = Colors.Of("#A3D26B"), snow = Colors.Of("#E9F1FA"), earth = Colors.Of("#8E6A45");
    static readonly SKColor leaf = Colors.Of("#3FA07A"), trunk = Colors.Of("#8E5640");

    /// <summary>
    /// A name needs a case here for its tile and another in Draw for what stands on it. Without the
    /// second the tile stays bare, as that switch has no default.
    /// </summary>
    [Sprites("biomes")]
    static Sprite? Biome(string name) => name switch
    {
        "forest" => new OnTile(new Landscape(name), lawn, earth),
        "winter" => new OnTile(new Landscape(name), snow, earth),
        _ => null,
    };

    [Sprites("maps")]
    static Sprite? Map(string name) => name switch
    {
        "brook" or "orchard" or "causeway" or "rockery" => new OnTile(new Landscape(name), lawn, earth),
        "playroom" => new OnTile(new Landscape(name), Colors.Of("#EDBB7E"), Colors.Of("#A8683C")),
        _ => null,
    };

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        // From here on 100 units span the width, and y uses the same scale. The tile of OnTile has
        // its middle near y = 91 and its front corner near 129, so feet at 98 to 106 still stand
        // on it.
        canvas.Scale(area.Width / 100);
        switch (Name)
        {
            // Later calls paint over earlier ones, so the tree that stands lowest, and thus
            // nearest, comes last.
            case "forest" or "winter": DrawPine(canvas, 30, 84, 1); DrawPine(canvas, 74, 80, .9f); DrawPine(canvas, 52, 98, 1.25f); break;
            case "orchard": DrawTree(canvas, 28, 84); DrawTree(canvas, 74, 82); DrawTree(canvas, 51, 102); break;
            case "brook": DrawWater(canvas); DrawPine(canvas, 24, 76, .9f); DrawTree(canvas, 80, 100); break;
            case "causeway": DrawWater(canvas); DrawBridge(canvas); break;
            case "rockery": DrawRock(canvas, 30, 88, 1); DrawRock(canvas, 72, 84, 1.2f); DrawRock(canvas, 50, 106, .9f); break;
            // The third block rests on the other two: their tops are centred at 88 - 18 = 70, and
            // its lowest corner is at 68 + 12 = 80. It has to be painted after them.
            case "playroom": DrawBlock(canvas, 30, 88, "#F0475A"); DrawBlock(canvas, 70, 88, "#3C86FF"); DrawBlock(canvas, 50, 68, "#FFD23F"); break;
        }
        canvas.Restore();
    }

    void DrawPine(SKCanvas canvas, float x, float y, float size)
    {
        canvas.Fill(Brush.Polygon(0, new(x - 3, y), new(x + 3, y), new(x + 3, y - 12 * size), new(x - 3, y - 12 * size)), trunk);
        for (int level = 0; level < 3; level++)
        {
            // At size 1 the levels begin 8, 21 and 34 above the foot and end at 32, 45 and 58, so
            // each covers the tip of the one below. The lowest also hides the top of the trunk.
            float low = y - (8 + 13 * level) * size, half = (18 - 4 * level) * size, top = low - 24 * size;
            var lit = Name == "winter" ? snow : Motions.Blend(leaf, SKColors.White, .16f);
            canvas.Fill(Brush.Polygon(1, new(x - half, low), new(x, top), new(x, low + 3 * size)), lit);
            canvas.Fill(Brush.Polygon(1, new(x + half, low), new(x, top), new(x, low + 3 * size)), Motions.Blend(leaf, SKColors.Black, .12f));
        }
    }

    static void DrawTree(SKCanvas canvas, float x, float y)
    {
        canvas.Fill(Brush.Polygon(0, new(x - 3, y), new(x + 3, y), new(x + 3, y - 20), new(x - 3, y - 20)), trunk);
        // The crown reaches down to 14 above the foot and so covers the upper 6 units of the
        // trunk.
        var crown = Brush.Polygon(5,
            new(x - 18, y - 26), new(x - 9, y - 46), new(x + 9, y - 46),
            new(x + 18, y - 26), new(x + 9, y - 14), new(x - 9, y - 14));
        canvas.Fill(crown, Colors.Of("#84C95F"));
        canvas.Fill(Brush.Polygon(3, new(x, y - 46), new(x + 9, y - 46), new(x + 18, y - 26), new(x + 9, y - 14), new(x, y - 14)), Colors.Of("#5FA848"));
        foreach (var (right, up) in ((float, float)[])[(-8, 34), (6, 26), (1, 39)]) canvas.Fill(Brush.Diamond(new(x + right, y - up), 7, 7, 1), Colors.Enemy);
    }

    static void DrawWater(SKCanvas canvas)
    {
        // The pale shape is a little larger than the water painted over it, which leaves a light
        // rim.
        canvas.Fill(Brush.Polygon(4, new(16, 108), new(36, 118), new(62, 92), new(90, 78), new(72, 68), new(46, 82)), Colors.Of("#E2FAF0"));
        canvas.Fill(Brush.Polygon(4, new(21, 107), new(36, 114), new(59, 90), new(84, 78), new(72, 72), new(48, 85)), Colors.Of("#57C3CE"));
    }

    static void DrawBridge(SKCanvas canvas)
    {
        for (int plank = 0; plank < 7; plank++)
        {
            // The sine bends the row into an arch: it lifts plank 0 by nothing, plank 3 by 7 and
            // plank 6 by nothing again.
            float x = 32 + 6 * plank, y = 76 + 4 * plank - 7 * MathF.Sin(plank * MathF.PI / 6);
            var wood = plank % 2 == 0 ? Colors.Of("#C98450") : trunk;
            canvas.Fill(Brush.Polygon(1, new(x - 11, y + 6), new(x + 7, y - 6), new(x + 14, y - 1), new(x - 4, y + 11)), wood);
        }
    }

    static void DrawRock(SKCanvas canvas, float x, float y, float size)
    {
        // Up is measured from the foot, so a negative value lies below it, and size scales the
        // rock about that point.
        SKPoint At(float right, float up) => new(x + right * size, y - up * size);
        canvas.Fill(Brush.Polygon(2, At(-18, 2), At(-12, 22), At(2, 30), At(15, 19), At(18, 2), At(1, -5)), Colors.Of("#C4BDCB"));
        canvas.Fill(Brush.Polygon(2, At(2, 30), At(15, 19), At(18, 2), At(1, -5), At(-1, 14)), Colors.Of("#968FA8"));
    }

    static void DrawBlock(SKCanvas canvas, float x, float y, string color)
    {
        var tone = Colors.Of(color);
        // The three faces share the corner (x, y - 9), which is also the lowest point of the top:
        // 18 above the foot, less half its height of 18.
        canvas.Fill(Brush.Polygon(1, new(x - 18, y - 18), new(x, y - 9), new(x, y + 12), new(x - 18, y + 3)), tone);
        canvas.Fill(Brush.Polygon(1, new(x + 18, y - 18), new(x, y - 9), new(x, y + 12), new(x + 18, y + 3)), Motions.Blend(tone, SKColors.Black, .22f));
        canvas.Fill(Brush.Diamond(new(x, y - 18), 36, 18, 1), Motions.Blend(tone, SKColors.White, .3f));
    }
}
