using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The colours of dusk over lit tiles, in a bright frame.</summary>
sealed record OfferFace : Sprite
{
    const float cut = 36;

    public override float Margin => 46;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Cut(area.Lower(10), cut), Colors.Outline.Fade(.5f), 12);
        canvas.Fill(Brush.Cut(area.Grow(4), cut + 3), Colors.Outline);
        using var shape = Brush.Cut(area, cut);
        SKColor[] colors = [Colors.Of("#FF9A5C"), Colors.Of("#C6417A"), Colors.Of("#6B2A8C")];
        SKPoint from = new(area.Left, area.Top), to = new(area.Right, area.Bottom);
        using (var shader = SKShader.CreateLinearGradient(from, to, colors, SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { IsAntialias = true, Shader = shader })
            canvas.DrawPath(shape, paint);
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        float radius = area.Height * 1.55f;
        var lit = SKRect.Create(area.Left + area.Width * .3f - radius, area.MidY - radius, 2 * radius, 2 * radius);
        new LitTiles(Colors.Of("#FFE39A"), .5f, 220).Draw(canvas, lit);
        canvas.Restore();
        var edge = Colors.Of("#FFE9C9");
        canvas.Shade(Brush.Cut(area.Grow(-2), cut - 1), area, 4, (0, edge.Fade(.9f)), (.4f, edge.Fade(.1f)), (1, edge.Fade(0)));
    }
}
