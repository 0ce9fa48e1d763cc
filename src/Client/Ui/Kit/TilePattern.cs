using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>Lit tiles within the cut corners of a face. They are white: the image that shows them gives the colour.</summary>
/// <param name="X">Where they are brightest, from 0 at the left to 1 at the right.</param>
/// <param name="Y">From 0 at the top to 1 at the bottom.</param>
sealed record TilePattern(float Cut, float X, float Y, float Radius, float Tile, float Strength = .5f) : Sprite
{
    public override void Draw(SKCanvas canvas, SKRect area)
    {
        using var shape = Brush.Cut(area.Grow(-3), Cut);
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        var middle = SKRect.Create(area.Left + area.Width * X, area.Top + area.Height * Y, 0, 0);
        new LitTiles(SKColors.White, Strength, Tile).Draw(canvas, middle.Grow(Radius));
        canvas.Restore();
    }
}
