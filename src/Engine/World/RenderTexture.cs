using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A picture that a camera draws into and the interface shows.</summary>
public sealed class RenderTexture(int width, int height) : IDisposable
{
    public int Width { get; private set; } = width;
    public int Height { get; private set; } = height;
    public Vector2 Pixels => new(Width, Height);

    /// <summary>What was drawn last; null before the first time and without a window.</summary>
    public SKImage? Image { get; private set; }

    /// <summary>Finishes the picture wherever it is shown; its lengths are pixels of the texture.</summary>
    public SKImageFilter? Filter { get; set; }

    internal RenderTarget? Target { get; private set; }

    public void Resize(int width, int height)
    {
        if ((width, height) == (Width, Height)) return;
        Dispose();
        Width = width;
        Height = height;
    }

    /// <summary>Frees what it holds on the graphics card. A camera may draw into it again.</summary>
    public void Dispose()
    {
        Image?.Dispose();
        Target?.Dispose();
        Image = null;
        Target = null;
    }

    internal RenderTarget Prepare(int samples)
    {
        if (Target?.Samples != samples) Dispose();
        return Target ??= new(Width, Height, samples, isWindow: false);
    }

    /// <summary>Skia takes an image for unchanging, so each drawing gets a new one.</summary>
    public void Show(SKImage image)
    {
        Image?.Dispose();
        Image = image;
    }
}
