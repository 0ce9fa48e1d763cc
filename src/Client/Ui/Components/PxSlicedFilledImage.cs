using Engine;
using SkiaSharp;

namespace Halden.Ui.Components;

/// <summary>A bar drawn from a nine-sliced picture: its ends stay whole at any fill. A fill shorter than both ends shows their outer halves.</summary>
public sealed class PxSlicedFilledImage : Graphic, IMeasured
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    public Picture? sprite { get; set => Set(ref field, value); }
    /// <summary>Drawn instead of the sprite when set; reading it gives the one that is drawn.</summary>
    public Picture? overrideSprite { get => field ?? sprite; set => Set(ref field, value); }
    public float fillAmount { get; set => Set(ref field, Math.Clamp(value, 0, 1)); } = 1;
    public bool fillCenter { get; set => Set(ref field, value); } = true;
    public float pixelsPerUnitMultiplier { get; set => field = Math.Max(.01f, value); } = 1;
    /// <summary>How opaque the picture must be where it is tapped; 0 for the whole rectangle.</summary>
    public float alphaHitTestMinimumThreshold { get; set; }

    public SKImage? mainTexture => overrideSprite is { } active ? Assets.Image(active.File) : null;
    public bool hasBorder => overrideSprite is { } active && active.Border != default;

    public float Measure(int axis)
    {
        if (overrideSprite is not { Border: var border }) return 0;
        return (axis == 0 ? border.Left + border.Right : border.Top + border.Bottom) / pixelsPerUnitMultiplier;
    }

    /// <summary>The pieces that are drawn: where they stand, and which part of the picture they show.</summary>
    public IEnumerable<(SKRect Place, SKRect Part)> Cells(SKSize size)
    {
        if (fillAmount < .001f || mainTexture is not { } texture) yield break;
        if (!hasBorder)
        {
            yield return (new(0, 0, size.Width * fillAmount, size.Height), new(0, 0, texture.Width * fillAmount, texture.Height));
            yield break;
        }
        var own = overrideSprite!.Border;
        var border = Fit(own, size);
        float end = size.Width * fillAmount;
        bool isShort = end < border.Left + border.Right;
        float[] x = isShort ? [0, end / 2, end / 2, end] : [0, border.Left, end - border.Right, end];
        float[] y = [0, border.Top, size.Height - border.Bottom, size.Height];
        // The ends are cut in the middle at their own scale, not squeezed.
        float left = isShort ? x[1] / border.Left * own.Left : own.Left, right = isShort ? (x[3] - x[2]) / border.Left * own.Left : own.Right;
        float[] s = [0, left, texture.Width - right, texture.Width], t = [0, own.Top, texture.Height - own.Bottom, texture.Height];
        for (int column = 0; column < 3; column++)
            for (int row = 0; row < 3; row++)
                if ((column != 1 || !isShort) && (column != 1 || row != 1 || fillCenter))
                    yield return (new(x[column], y[row], x[column + 1], y[row + 1]), new(s[column], t[row], s[column + 1], t[row + 1]));
    }

    protected override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        foreach (var (place, part) in Cells(size)) canvas.DrawImage(mainTexture, part, place, smooth);
    }

    protected override bool IsHit(SKPoint point, SKSize size)
    {
        if (alphaHitTestMinimumThreshold <= 0 || mainTexture is not { } texture) return true;
        if (alphaHitTestMinimumThreshold > 1) return false;
        var (own, border) = (overrideSprite!.Border, Fit(overrideSprite.Border, size));
        float x = ToTexture(point.X, size.Width, border.Left, border.Right, texture.Width, own.Left, own.Right);
        float y = ToTexture(point.Y, size.Height, border.Top, border.Bottom, texture.Height, own.Top, own.Bottom);
        return x / texture.Width <= fillAmount && Opacity(texture, x, y) >= alphaHitTestMinimumThreshold;
    }

    /// <summary>The borders in units of the stage, smaller where they would overlap.</summary>
    Edges Fit(Edges border, SKSize size)
    {
        float across = Scale(border.Left + border.Right, size.Width), down = Scale(border.Top + border.Bottom, size.Height);
        return new(border.Left * across, border.Top * down, border.Right * across, border.Bottom * down);

        float Scale(float both, float room) => Math.Min(1 / pixelsPerUnitMultiplier, both > 0 ? room / both : 1);
    }

    static float ToTexture(float at, float size, float start, float end, float texture, float ownStart, float ownEnd)
    {
        if (at <= start) return start > 0 ? at / start * ownStart : 0;
        if (at >= size - end) return texture - (end > 0 ? (size - at) / end * ownEnd : 0);
        return ownStart + (at - start) / (size - start - end) * (texture - ownStart - ownEnd);
    }

    static float Opacity(SKImage texture, float x, float y)
    {
        using var pixel = new SKBitmap(1, 1);
        using var canvas = new SKCanvas(pixel);
        canvas.DrawImage(texture, .5f - x, .5f - y, smooth);
        return pixel.GetPixel(0, 0).Alpha / 255f;
    }
}
