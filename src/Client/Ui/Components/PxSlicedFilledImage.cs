using Engine;
using Quillfen.Stratum.Logging;
using SkiaSharp;

namespace Halden.Ui.Components;

/// <summary>A bar drawn from a nine-sliced picture: its ends stay whole at any fill. A fill shorter than both ends shows their outer halves.</summary>
public sealed class PxSlicedFilledImage : Graphic, IMeasured
{
    public const int MaxCells = 9;
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);
    static readonly SKPaint plain = new() { Color = SKColors.White };

    SpriteAtlas? awaited;

    public PxSlicedFilledImage() => CatchesTaps = true;

    public Picture? sprite { get; set => SetSprite(ref field, value); }
    /// <summary>Drawn instead of the sprite when set; reading it gives the one that is drawn.</summary>
    public Picture? overrideSprite { get => field ?? sprite; set => SetSprite(ref field, value); }
    public float fillAmount { get; set => Set(ref field, Math.Clamp(value, 0, 1)); } = 1;
    public bool fillCenter { get; set => Set(ref field, value); } = true;
    public float pixelsPerUnitMultiplier { get; set => field = Math.Max(.01f, value); } = 1;
    /// <summary>How opaque the picture must be where it is tapped; 0 for the whole rectangle.</summary>
    public float alphaHitTestMinimumThreshold { get; set; }
    /// <summary>None for the picture's own colours.</summary>
    public SKColorFilter? material { get => Filter; set => Filter = value; }

    /// <summary>By itself a pixel of a picture is a unit of the stage.</summary>
    public float pixelsPerUnit => pixelsPerUnitMultiplier;
    public SKImage? mainTexture => overrideSprite?.Texture;
    public bool hasBorder => overrideSprite is { } active && active.Border != default;
    /// <summary>The picture's width in pixels.</summary>
    public float activeSize => mainTexture?.Width ?? 0;

    public float Measure(int axis)
    {
        if (overrideSprite is not { Border: var border }) return 0;
        return (axis == 0 ? border.Left + border.Right : border.Top + border.Bottom) / pixelsPerUnit;
    }

    /// <summary>Waits for the atlas of a picture that has no image yet.</summary>
    public void TrackImage()
    {
        UnTrackImage();
        if (overrideSprite is not { Atlas: { } atlas, Texture: null }) return;
        awaited = atlas;
        atlas.Registered += RebuildImage;
    }

    public void UnTrackImage()
    {
        awaited?.Registered -= RebuildImage;
        awaited = null;
    }

    /// <summary>Writes the pieces that are drawn, at most <see cref="MaxCells"/>, and returns how many there are.</summary>
    public int GenerateSlicedFilledSprite(SKSize size, Span<Cell> cells)
    {
        if (fillAmount < .001f || mainTexture is not { } texture) return 0;
        float end = size.Width * fillAmount;
        if (!hasBorder)
        {
            cells[0] = new(new(0, 0, end, size.Height), new(0, 0, texture.Width * fillAmount, texture.Height));
            return 1;
        }
        var own = overrideSprite!.Border;
        var border = GetAdjustedBorders(own, size);
        bool isShort = end < border.Left + border.Right;
        // The ends of a short bar are cut in the middle at their own scale, not squeezed.
        float half = isShort ? end / 2 * (own.Left + own.Right) / (border.Left + border.Right) : 0;
        ReadOnlySpan<float> x = [0, isShort ? end / 2 : border.Left, isShort ? end / 2 : end - border.Right, end];
        ReadOnlySpan<float> y = [0, border.Top, size.Height - border.Bottom, size.Height];
        ReadOnlySpan<float> s = [0, isShort ? half : own.Left, texture.Width - (isShort ? half : own.Right), texture.Width];
        ReadOnlySpan<float> t = [0, own.Top, texture.Height - own.Bottom, texture.Height];
        int count = 0;
        for (int column = 0; column < 3; column++)
            for (int row = 0; row < 3; row++)
            {
                if (column == 1 && (isShort || (row == 1 && !fillCenter))) continue;
                var place = new SKRect(x[column], y[row], x[column + 1], y[row + 1]);
                cells[count++] = new(place, new(s[column], t[row], s[column + 1], t[row + 1]));
            }
        return count;
    }

    protected override void Enabled()
    {
        Repaint(); // The atlas may have arrived meanwhile.
        TrackImage();
    }

    protected override void Disabled() => UnTrackImage();

    protected override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        if (overrideSprite == null) canvas.DrawRect(SKRect.Create(size), plain);
        Span<Cell> cells = stackalloc Cell[MaxCells];
        foreach (var (place, part) in cells[..GenerateSlicedFilledSprite(size, cells)]) canvas.DrawImage(mainTexture, part, place, smooth);
    }

    protected override bool IsHit(SKPoint point, SKSize size)
    {
        if (alphaHitTestMinimumThreshold > 1) return false;
        if (alphaHitTestMinimumThreshold <= 0 || overrideSprite is not { Border: var own }) return true;
        if (mainTexture is not { } texture)
        {
            EngineConsole.LogError("Using alphaHitTestMinimumThreshold greater than 0 on Image whose sprite texture cannot be read. "
                + "Its atlas has not arrived. Also make sure to disable sprite packing for this sprite.");
            return true;
        }
        var border = GetAdjustedBorders(own, size);
        float x = ToTexture(point.X, size.Width, border.Left, border.Right, texture.Width, own.Left, own.Right);
        float y = ToTexture(point.Y, size.Height, border.Top, border.Bottom, texture.Height, own.Top, own.Bottom);
        return x / texture.Width <= fillAmount && Opacity(texture, x, y) >= alphaHitTestMinimumThreshold;
    }

    void SetSprite(ref Picture? field, Picture? value)
    {
        if (field == value) return;
        Set(ref field, value);
        Relayout();
        if (IsEnabled) TrackImage();
    }

    void RebuildImage(SpriteAtlas spriteAtlas)
    {
        if (mainTexture == null) return;
        Repaint();
        UnTrackImage();
    }

    /// <summary>The borders in units of the stage, smaller where they would overlap.</summary>
    Edges GetAdjustedBorders(Edges border, SKSize size)
    {
        float across = Scale(border.Left + border.Right, size.Width), down = Scale(border.Top + border.Bottom, size.Height);
        return new(border.Left * across, border.Top * down, border.Right * across, border.Bottom * down);

        float Scale(float both, float room) => Math.Min(1 / pixelsPerUnit, room / Math.Max(both, float.Epsilon));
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

    /// <summary>Where a piece stands, and which part of the picture it shows.</summary>
    public readonly record struct Cell(SKRect Place, SKRect Part);
}
