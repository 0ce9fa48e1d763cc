/*
 * Paints the two front sides, the top and a lighter inset, then lets the other sprite draw itself
 * above them.
 */
using Engine;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>A thick tile in two colours, seen on its corner, with something standing on it.</summary>
sealed record OnTile(Sprite Thing, SKColor Top, SKColor Side) : Sprite
{
    public override void Draw(SKCanvas canvas, SKRect area)
    {
        // In a square of 100 the tile is 96 wide, 51.84 high and 9 thick. Its lowest point is 64 +
        // 25.92 + 9 = 98.92, just inside.
        float size = Math.Min(area.Width, area.Height), width = size * .96f, height = width * .54f, thick = size * .09f;
        var middle = new SKPoint(area.MidX, area.MidY + size * .14f);
        SKPoint left = new(middle.X - width / 2, middle.Y), right = new(middle.X + width / 2, middle.Y);
        SKPoint front = new(middle.X, middle.Y + height / 2), down = new(0, thick);
        canvas.Fill(Brush.Polygon(0, left, front, front + down, left + down), Motions.Blend(Side, SKColors.Black, .12f));
        canvas.Fill(Brush.Polygon(0, front, right, right + down, front + down), Motions.Blend(Side, SKColors.Black, .3f));
        canvas.Fill(Brush.Diamond(middle, width, height), Top);
        canvas.Fill(Brush.Diamond(middle, width * .9f, height * .9f), SKColors.White.Fade(.14f));
        // The thing's square ends at 70, a little in front of the tile's middle at 64.
        Thing.Draw(canvas, SKRect.Create(area.MidX - size * .34f, area.MidY - size * .48f, size * .68f, size * .68f));
    }
}
