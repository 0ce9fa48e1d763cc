using SkiaSharp;

namespace Halden.Services.Effects;

/// <param name="treshold">What is brighter than this glows.</param>
/// <param name="bloomDownSample">The glow is blurred as if the picture were so many times smaller.</param>
public sealed record BloomSettings(SKColor tint, float treshold, float intensity, int bloomDownSample)
{
    public static readonly BloomSettings defaultSettings = new(SKColors.White, .46f, 1.4f, 4);
}
