using Engine;
using Halden.Data;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>Two cards of a rarity, of which nobody knows yet what they show.</summary>
sealed record CardStack(Rarity Rarity) : Sprite
{
    const float grid = 64, unit = grid / 100;

    [Sprites("rarities")]
    static Sprite? Find(string name) => Enum.TryParse<CardRarityEnum>(name, ignoreCase: true, out var rarity) ? new CardStack(Rarity.Of(rarity)) : null;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float size = Math.Min(area.Width, area.Height);
        canvas.Save();
        canvas.Translate(area.MidX - size / 2, area.MidY - size / 2);
        canvas.Scale(size / grid);
        DrawBack(canvas, new(25, 33), -14, .72f);
        DrawBack(canvas, new(38, 31), 9, 1);
        canvas.Restore();
    }

    void DrawBack(SKCanvas canvas, SKPoint middle, float turn, float light)
    {
        canvas.Save();
        canvas.RotateDegrees(turn, middle.X, middle.Y);
        var card = SKRect.Create(middle.X - 17, middle.Y - 22, 34, 44);
        canvas.Fill(Brush.Cut(card.Grow(2.5f * unit), 5), Colors.Outline);
        canvas.Shade(Brush.Cut(card, 4.5f), card, Dim(Rarity.Top), Dim(Rarity.Bottom));
        canvas.Shade(Brush.Cut(card.Grow(-3), 3), card, Dim(Rarity.Glow), Dim(Rarity.Rim));
        canvas.Fill(Brush.Diamond(middle, 17, 22), Dim(Rarity.Top));
        canvas.Fill(Brush.Diamond(middle, 8, 10.5f), Dim(Rarity.Foot));
        canvas.Restore();

        SKColor Dim(SKColor color) => Motions.Blend(Colors.Outline, color, light);
    }
}
