using SkiaSharp;

namespace Halden.Services.Effects;

/// <summary>A strip of colours to look up, and how much of them is blended in. The compositing applies none.</summary>
public sealed record LUTSettings(SKImage? texture = null, float contribution = 1);
