using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>
/// Dark boughs in a page's hue that reach in from its left edge, which is the middle of the picture.
/// Beside the page, which a wide window shows, their shadow fades out. The picture repeats upwards.
/// </summary>
public static class Foliage
{
    const int width = 96, height = 1024, boughs = 16;

    public static SKImage Draw(Hue hue)
    {
        SKColor light = Motions.Blend(hue.Top, hue.Bottom, .45f), dark = Motions.Blend(hue.Top, hue.Bottom, .8f);
        using var surface = SKSurface.Create(new SKImageInfo(2 * width, height));
        var canvas = surface.Canvas;
        using (var fading = SKShader.CreateLinearGradient(new(.2f * width, 0), new(width, 0), [dark.Fade(0), dark], SKShaderTileMode.Clamp))
        using (var shadow = new SKPaint { Shader = fading })
            canvas.DrawRect(0, 0, width, height, shadow);
        canvas.ClipRect(new(width, 0, 2 * width, height));
        canvas.Translate(width, 0);
        DrawBoughs(canvas, light, reach: 62, layer: 1);
        DrawBoughs(canvas, dark, reach: 36, layer: 2);
        return surface.Snapshot();
    }

    static void DrawBoughs(SKCanvas canvas, SKColor color, float reach, int layer)
    {
        const float step = (float)height / boughs;
        for (int i = -1; i <= boughs; i++)
        {
            int bough = (i + boughs) % boughs;
            float y = (i + .5f * layer + .4f * Brush.Chance(bough, layer)) * step;
            float length = reach * (.55f + .6f * Brush.Chance(layer, bough));
            using var shape = Brush.Polygon(5,
                new(-20, y - step), new(length * .55f, y - .35f * step), new(length, y + .15f * step),
                new(length * .45f, y + .4f * step), new(-20, y + step));
            canvas.Fill(shape, color);
        }
    }
}
