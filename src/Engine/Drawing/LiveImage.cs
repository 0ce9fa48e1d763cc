using SkiaSharp;

namespace Engine;

/// <summary>Shows what a camera draws into a texture, filling the rectangle from its middle.</summary>
public sealed class LiveImage : Graphic, ILateTickable
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    SKImage? seen;

    public RenderTexture? Texture { get; set; }

    public void LateTick()
    {
        // Whatever was drawn anew is another image. Painting lets the camera draw again, so this goes on until the camera rests.
        Set(ref seen, Texture?.Image);
    }

    protected internal override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        if (Texture?.Image is not { } image) return;
        float zoom = Math.Max(size.Width / image.Width, size.Height / image.Height);
        using var paint = Texture.Filter is { } filter ? new SKPaint { ImageFilter = filter } : null;
        canvas.ClipRect(SKRect.Create(size));
        canvas.Translate(size.Width / 2, size.Height / 2);
        canvas.Scale(zoom);
        canvas.DrawImage(image, -image.Width / 2f, -image.Height / 2f, smooth, paint);
    }
}
