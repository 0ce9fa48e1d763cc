using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The strokes of a scale that moves along its rectangle; every third one is longer.</summary>
/// <param name="count">How many are seen at once; a multiple of three.</param>
public sealed class TimeTicks(int count) : Graphic
{
    readonly SKPaint paint = new() { IsAntialias = true, Color = Colors.Line };

    /// <summary>How far the scale has moved to the left, in widths.</summary>
    public float Offset { get; set => Set(ref field, value); }

    protected override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        for (int i = 0; i < count; i++)
        {
            float place = (float)i / count - Offset, height = size.Height * (i % 3 == 0 ? .62f : .3f);
            canvas.DrawRect((place - MathF.Floor(place)) * (size.Width - 4), (size.Height - height) / 2, 4, height, paint);
        }
    }
}
