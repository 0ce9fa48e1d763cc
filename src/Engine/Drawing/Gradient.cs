using SkiaSharp;

namespace Engine;

/// <summary>Colours from the left to the right of a graphic; its own colours are multiplied by them.</summary>
public sealed record Gradient(params (float At, SKColor Color)[] Stops)
{
    internal SKPaint MakePaint(float width) => new()
    {
        BlendMode = SKBlendMode.Modulate,
        Shader = SKShader.CreateLinearGradient(new(0, 0), new(width, 0), [.. Stops.Select(stop => stop.Color)], [.. Stops.Select(stop => stop.At)], SKShaderTileMode.Clamp),
    };
}
