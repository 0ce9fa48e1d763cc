/*
 * Turns a rarity's name into two tilted, overlapping card backs, laid out by fractions of a
 * centred square so that they scale with the area.
 */
using Engine;
using Halden.Data;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>Two cards of a rarity, of which nobody knows yet what they show.</summary>
sealed record CardStack(Rarity Rarity) : Sprite
{
    [Sprites("rarities")]
    static Sprite? Find(string name) => Enum.TryParse<CardRarityEnum>(name, ignoreCase: true, out var rarity) ? new CardStack(Rarity.Of(rarity)) : null;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        // The rear card comes first, so that the front one covers part of it. The shade sets it
        // back.
        DrawCard(canvas, area, .38f, .52f, -14, shade: .3f);
        DrawCard(canvas, area, .6f, .49f, 9, shade: 0);
    }

    void DrawCard(SKCanvas canvas, SKRect area, float x, float y, float turn, float shade)
    {
        // In a square of 100 a card is 54 wide and 64.8 high.
        float size = Math.Min(area.Width, area.Height), width = .54f * size, height = 1.2f * width;
        var card = SKRect.Create(area.MidX + (x - .5f) * size - width / 2, area.MidY + (y - .5f) * size - height / 2, width, height);
        canvas.Save();
        canvas.RotateDegrees(turn, card.MidX, card.MidY);
        new CardBack(Rarity).Draw(canvas, card);
        canvas.Fill(Brush.Cut(card, .11f * width), Colors.Outline.Fade(shade));
        canvas.Restore();
    }
}
