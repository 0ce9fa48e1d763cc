using SkiaSharp;

namespace Engine;

/// <summary>Shows what a camera draws into a texture, filling the rectangle from its middle.</summary>
public sealed class LiveImage : Graphic, ILateTickable
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    SKImage? painted;

    public RenderTexture? Texture { get; set; }

    public void LateTick()
    {
        // Whatever was drawn anew is another image.
        if (Texture?.Image != painted) Repaint();
    }

    protected internal override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        painted = Texture?.Image;
        if (painted is not { } image) return;
        float zoom = Math.Max(size.Width / image.Width, size.Height / image.Height);
        float width = size.Width / zoom, height = size.Height / zoom;
        canvas.DrawImage(image, SKRect.Create((image.Width - width) / 2, (image.Height - height) / 2, width, height), SKRect.Create(size), smooth);
    }
}
