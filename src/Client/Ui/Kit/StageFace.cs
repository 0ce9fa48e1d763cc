/*
 * Paints a backdrop in layers: a radial glow in the rarity's colours, lit tiles over it, then a
 * fade into a plain plate colour at the bottom. Clipping comes first, so that all layers keep to
 * the same outline.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>Lit tiles in the colours of a rarity, in the upper part of a popup.</summary>
sealed record StageFace(Rarity Rarity) : Sprite
{
    const float cut = 37;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        // The cut shape reaches 74 below the area and the second clip ends it at the area's edge,
        // so only the top corners are cut.
        using var shape = Brush.Cut(area with { Bottom = area.Bottom + 2 * cut }, cut);
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        canvas.ClipRect(area);
        var middle = new SKPoint(area.Left + area.Width * .62f, area.MidY);
        SKColor[] glow = [Rarity.Glow, Rarity.Rim, Colors.Deep];
        float reach = area.Width * .62f;
        using (var shader = SKShader.CreateRadialGradient(middle, reach, glow, [0, .62f, 1], SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { Shader = shader })
            canvas.DrawRect(area, paint);
        float radius = 700;
        new LitTiles(Rarity.Text, .42f, 300).Draw(canvas, SKRect.Create(middle.X - radius, area.Bottom - .28f * area.Height - radius, 2 * radius, 2 * radius));
        var plate = Colors.Of("#36295D");
        // Clear down to 86% of the height and solid from 99%.
        canvas.Shade(Brush.Cut(area, 0), area, 0, (0, plate.Fade(0)), (.86f, plate.Fade(0)), (.99f, plate), (1, plate));
    }
}
