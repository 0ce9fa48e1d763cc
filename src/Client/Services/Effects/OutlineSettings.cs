using SkiaSharp;

namespace Halden.Services.Effects;

/// <summary>The outline is the one that the world's renderer draws round each mesh; sizes are multiples of its usual width.</summary>
public sealed class OutlineSettings
{
    public enum OutlineQuality { Low, Mid, High }

    public float previewSize = 1, normalSize = 1;

    /// <summary>A transparent colour draws none; the renderer chooses the tone of any other.</summary>
    public SKColor color = SKColors.White;

    public OutlineQuality outlineQuality = OutlineQuality.High;

    /// <summary>The one in force.</summary>
    public float size { get; set; }
}
