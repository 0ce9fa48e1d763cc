/*
 * Strokes the same rounded line twice, dark and then bright and narrower, so that a dark rim stays
 * on both sides.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>A bright line around what the player is to aim at.</summary>
public sealed record MarkFrame : Sprite
{
    const float distance = 8, corner = 18;

    /// <summary>
    /// The dark line reaches 8 + 7 = 15 beyond the area, which fits in this margin of 16.
    /// </summary>
    public override float Margin => 2 * distance;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, Color = Colors.Outline, StrokeWidth = 14 };
        canvas.DrawRoundRect(area.Grow(distance), corner, corner, line);
        line.Color = Colors.Neutral;
        line.StrokeWidth = 8;
        canvas.DrawRoundRect(area.Grow(distance), corner, corner, line);
    }
}
