/*
 * Stands in for a card whose image file is missing, and logs each such name once. The block is
 * painted as three faces on a diamond, with the letter slanted onto the left one.
 */
using Engine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>A card without a picture of its own shows a wooden block with its first letter.</summary>
sealed record PlainCard(string Name) : Sprite
{
    /// <summary>
    /// Shared by all lookups, hence the lock around it. Add returns false for a name that is
    /// already there, which keeps the warning from repeating.
    /// </summary>
    static readonly HashSet<string> reported = [];

    [Sprites("cards")]
    static Sprite? Find(string name)
    {
        if (File.Exists(Assets.PathOf($"cards/{name}.png"))) return null;
        lock (reported)
            if (reported.Add(name)) EngineConsole.LogWarning($"The card {name} has no picture yet; a plain one stands in.");
        return new PlainCard(name);
    }

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        // Both axes count in widths, so the block keeps its shape in an area of any height.
        float size = area.Width;
        SKPoint At(float x, float y) => new(area.Left + x * size, area.Top + y * size);
        canvas.Fill(Brush.Diamond(At(.5f, .73f), .92f * size, .5f * size), Colors.Of("#BFC4D8"));
        canvas.Fill(Brush.Polygon(size * .01f, At(.24f, .42f), At(.5f, .55f), At(.5f, .86f), At(.24f, .73f)), Colors.Of("#C98450"));
        canvas.Fill(Brush.Polygon(size * .01f, At(.76f, .42f), At(.5f, .55f), At(.5f, .86f), At(.76f, .73f)), Colors.Of("#8E5640"));
        canvas.Fill(Brush.Polygon(size * .01f, At(.24f, .42f), At(.5f, .29f), At(.76f, .42f), At(.5f, .55f)), Colors.Player);
        using var font = new SKFont(Assets.Font("Roboto-Black"), .2f * size);
        using var paint = new SKPaint { IsAntialias = true, Color = Colors.Cream };
        canvas.Save();
        var middle = At(.37f, .64f);
        canvas.Translate(middle.X, middle.Y);
        // The left face falls by .13 over a width of .26, a slope of .5, and the skew gives the
        // letter the same slope. The origin must be moved to the face's middle first, or the skew
        // would shift the letter as well.
        canvas.Skew(0, .5f);
        canvas.DrawText(Name[..1].ToUpperInvariant(), 0, .07f * size, SKTextAlign.Center, font, paint);
        canvas.Restore();
    }
}
