using SkiaSharp;

namespace Engine;

/// <summary>Colours from the left to the right of a graphic; its own colours are multiplied by them.</summary>
public sealed record Gradient(params (float At, SKColor Color)[] Stops)
{
    internal SKPaint MakePaint(float width) => new()
    {
        BlendMode = SKBlendMode.Modulate,
        Shader = SKShader.CreateLinearGradient(
            new(0, 0), new(width, 0),
            [.. Stops.Select(stop => stop.Color)], [.. Stops.Select(stop => stop.At)],
            SKShaderTileMode.Clamp),
    };

    /// <summary>A slanting strip of light on what is painted already.</summary>
    internal static SKPaint MakeGleam(SKSize size, float place)
    {
        float half = size.Width * .22f, middle = place * (size.Width + 2 * half) - half, slant = size.Height * .3f;
        var light = SKColors.White.WithAlpha(170);
        return new()
        {
            BlendMode = SKBlendMode.SrcATop,
            Shader = SKShader.CreateLinearGradient(
                new(middle - half, -slant), new(middle + half, slant),
                [light.WithAlpha(0), light, light.WithAlpha(0)], SKShaderTileMode.Clamp),
        };
    }
}
