using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The pale box of a tooltip, whose arrow points at what it explains.</summary>
/// <param name="Arrow">The side on which the arrow stands.</param>
/// <param name="At">Where along that side, in units from its left or upper end.</param>
public sealed record Bubble(Side Arrow, float At) : Sprite
{
    const float cut = 26, length = 26, half = 22;

    public override float Margin => 42;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Cut(area.Lower(8), cut), SKColors.Black.Fade(.45f), 10);
        using var box = Brush.Cut(area, cut);
        using var arrow = DrawArrow(area);
        using var shape = box.Op(arrow, SKPathOp.Union);
        using var edge = new SKPaint
        {
            IsAntialias = true,
            Color = Colors.Outline,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = 6,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(shape, edge);
        canvas.Fill(shape, Colors.Of("#F3EBFF"));
    }

    SKPath DrawArrow(SKRect area)
    {
        bool isUpright = Arrow is Side.Top or Side.Bottom;
        float least = cut + half, at = Math.Clamp(At, least, Math.Max(least, (isUpright ? area.Width : area.Height) - least));
        float edge = Arrow switch { Side.Left => area.Left, Side.Top => area.Top, Side.Right => area.Right, _ => area.Bottom };
        float inside = Arrow is Side.Left or Side.Top ? edge + 2 : edge - 2, tip = Arrow is Side.Left or Side.Top ? edge - length : edge + length;
        return isUpright
            ? Brush.Polygon(2, new(area.Left + at - half, inside), new(area.Left + at + half, inside), new(area.Left + at, tip))
            : Brush.Polygon(2, new(inside, area.Top + at - half), new(inside, area.Top + at + half), new(tip, area.Top + at));
    }
}
