using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>A beam that gets wider upwards.</summary>
/// <param name="Top">How strong it is at its upper end.</param>
/// <param name="Foot">The width of its lower end as a part of the upper one.</param>
public sealed record LightBeam(SKColor Color, float Top, float Bottom, float Foot, float Blur) : Sprite
{
    public static readonly LightBeam
        /// <summary>Falls out of an open chest.</summary>
        Treasure = new(Colors.Of("#FFE9A0"), 0, .55f, .375f, 26),
        /// <summary>Left behind by what has flown up.</summary>
        Trail = new(SKColors.White, .34f, 0, 0, 8);

    public override float Margin => 2 * Blur;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float half = area.Width * Foot / 2;
        using var shape = Brush.Polygon(0,
            new(area.Left, area.Top), new(area.Right, area.Top),
            new(area.MidX + half, area.Bottom), new(area.MidX - half, area.Bottom));
        using var shader = SKShader.CreateLinearGradient(
            new(0, area.Top), new(0, area.Bottom), [Color.Fade(Top), Color.Fade(Bottom)], SKShaderTileMode.Clamp);
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Blur);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader, MaskFilter = blur };
        canvas.DrawPath(shape, paint);
    }
}
