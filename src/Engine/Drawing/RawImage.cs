using SkiaSharp;

namespace Engine;

/// <summary>Shows pixels that somebody else makes or loads: a photograph, a pattern that moves.</summary>
public sealed class RawImage : Graphic
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public RawImage(SKImage? texture = null)
    {
        Texture = texture;
        CatchesTaps = true;
    }

    public SKImage? Texture { get; set { field = value; Repaint(); } }

    /// <summary>The part of the texture that fills the rectangle, in shares of its size; y runs up. Beyond 0 and 1 the texture repeats.</summary>
    public (float X, float Y, float Width, float Height) Part { get; set => Set(ref field, value); } = (0, 0, 1, 1);

    private protected override bool AppliesLook => true;

    protected internal override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        if (Texture == null) return;
        float width = Texture.Width * Part.Width, height = Texture.Height * Part.Height;
        var source = SKRect.Create(Texture.Width * Part.X, Texture.Height * (1 - Part.Y) - height, width, height);
        if (SKRect.Create(Texture.Width, Texture.Height).Contains(source))
        {
            canvas.DrawImage(Texture, source, SKRect.Create(size), smooth, Look);
            return;
        }
        var toRectangle = SKMatrix.CreateTranslation(-source.Left, -source.Top).PostConcat(SKMatrix.CreateScale(size.Width / width, size.Height / height));
        using var shader = Texture.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, smooth, toRectangle);
        using var paint = Look?.Clone() ?? new SKPaint();
        paint.Shader = shader;
        canvas.DrawRect(SKRect.Create(size), paint);
    }
}
