using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>
/// The most precious thing of a shop, in a bright frame: two colours across it, and two more that rise from the far corner,
/// where the texts stand. It lies across a list, or upright as a popup.
/// </summary>
sealed record OfferFace(SKColor First, SKColor Second, SKColor Rim, SKColor Corner) : Sprite
{
    public const float Cut = 36;

    public override float Margin => 46;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Cut(area.Lower(10), Cut), Colors.Outline.Fade(.5f), 12);
        canvas.Fill(Brush.Cut(area.Grow(4), Cut + 3), Colors.Outline);
        using var shape = Brush.Cut(area, Cut);
        SKPoint from = new(area.Left, area.Top), to = new(area.Right, area.Bottom);
        Cover(SKShader.CreateLinearGradient(from, to, [First, Second], [0, .5f], SKShaderTileMode.Clamp));
        bool isUpright = area.Height > area.Width;
        var corner = isUpright ? to with { X = area.MidX } : to;
        float reach = .8f * Math.Max(area.Width, area.Height);
        Cover(SKShader.CreateRadialGradient(corner, reach, [Corner, Rim, Rim.Fade(0)], [.1f, .55f, 1], SKShaderTileMode.Clamp));
        var edge = Colors.Of("#FFE9C9");
        canvas.Shade(Brush.Cut(area.Grow(-2), Cut - 1), area, 4, (0, edge.Fade(.9f)), (.4f, edge.Fade(.1f)), (1, edge.Fade(0)));

        void Cover(SKShader shader)
        {
            using var paint = new SKPaint { IsAntialias = true, Shader = shader };
            canvas.DrawPath(shape, paint);
            shader.Dispose();
        }
    }
}
