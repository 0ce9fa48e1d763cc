using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

// A card is drawn in three layers, so that cards of a rarity share their frame and their foot.
// Units are parts of 200 of its width. Small cards have a higher foot with the level's number alone.

static class CardMeasure
{
    public const float Small = 150;
    public static float Unit(SKRect area) => area.Width / 200;
    /// <summary>The line on which the picture stands.</summary>
    public static float Foot(SKRect area) => area.Bottom - (area.Width < Small ? 66 : 52) * Unit(area);
    public static SKPath Inside(SKRect area) => Brush.Cut(area.Grow(-8 * Unit(area)), 18 * Unit(area));
}

sealed record CardFrame(Rarity Rarity) : Sprite
{
    public override float Margin => 34;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float unit = CardMeasure.Unit(area), cut = 22 * unit;
        canvas.Fill(Brush.Cut(area.Lower(9 * unit), cut), Colors.Outline.Fade(.5f), 8 * unit);
        canvas.Fill(Brush.Cut(area.Grow(4 * unit), cut + 4 * unit), Colors.Outline);
        canvas.Shade(Brush.Cut(area, cut), area, Rarity.Top, Rarity.Bottom);
        canvas.ClipPath(CardMeasure.Inside(area), SKClipOperation.Intersect, true);
        var middle = new SKPoint(area.MidX, area.Top + area.Height * .42f);
        using var shader = SKShader.CreateRadialGradient(
            middle, area.Height * .6f, [Rarity.Glow, Rarity.Rim], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(area, paint);
        canvas.Facet(Brush.Cut(area, 0), area, .07f);
    }
}

/// <summary>The tile that the figure stands on ends at the foot's upper edge, or at the frame of a card without a foot.</summary>
sealed record CardPicture(Sprite Picture, bool HasFoot) : Sprite
{
    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float size = area.Width * 1.13f, end = HasFoot ? CardMeasure.Foot(area) : area.Bottom;
        canvas.ClipPath(CardMeasure.Inside(area), SKClipOperation.Intersect, true);
        canvas.ClipRect(area with { Bottom = end });
        Picture.Draw(canvas, SKRect.Create(area.MidX - size / 2, end - size * (HasFoot ? .905f : 1.03f), size, size));
    }
}

sealed record CardFoot(Rarity Rarity) : Sprite
{
    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float unit = CardMeasure.Unit(area), foot = CardMeasure.Foot(area);
        canvas.Save();
        canvas.ClipPath(CardMeasure.Inside(area), SKClipOperation.Intersect, true);
        using (var paint = new SKPaint { Color = Rarity.Foot.Fade(.95f) }) canvas.DrawRect(area with { Top = foot }, paint);
        using (var paint = new SKPaint { Color = Rarity.Top.Fade(.85f) }) canvas.DrawRect(area.Left, foot - 1.5f * unit, area.Width, 4 * unit, paint);
        canvas.Restore();
        if (area.Width < CardMeasure.Small) return;
        for (int pip = 0; pip < Rarity.Pips; pip++)
        {
            var place = new SKPoint(area.MidX + (pip - (Rarity.Pips - 1) / 2f) * 20 * unit, foot);
            canvas.Fill(Brush.Diamond(place, 23 * unit, 23 * unit), Rarity.Foot);
            canvas.Fill(Brush.Diamond(place, 13 * unit, 13 * unit), Rarity.Top);
        }
    }
}

/// <summary>A card that nobody has turned over yet.</summary>
public sealed record CardBack(Rarity Rarity) : Sprite
{
    public override float Margin => 34;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float unit = CardMeasure.Unit(area);
        canvas.Save();
        new CardFrame(Rarity).Draw(canvas, area);
        canvas.Restore();
        canvas.Fill(Brush.Diamond(area.Middle(), 96 * unit, 124 * unit, 4 * unit), Rarity.Top);
        canvas.Fill(Brush.Diamond(area.Middle(), 46 * unit, 60 * unit, 3 * unit), Rarity.Foot);
    }
}

/// <summary>Frame and picture at once, for a card that shows only a part of its colours.</summary>
sealed record WholeCard(Rarity Rarity, Sprite Picture, bool HasFoot) : Sprite
{
    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        new CardFrame(Rarity).Draw(canvas, area);
        canvas.Restore();
        new CardPicture(Picture, HasFoot).Draw(canvas, area);
    }
}

/// <summary>The bright frame around a chosen card, with its glow.</summary>
sealed record CardHalo(SKColor Color) : Sprite
{
    public override float Margin => 60;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float unit = CardMeasure.Unit(area), cut = 22 * unit;
        canvas.Fill(Brush.Cut(area.Grow(12 * unit), cut + 6), Color.Fade(.85f), 13 * unit);
        canvas.Fill(Brush.Cut(area.Grow(13 * unit), cut + 8 * unit), Colors.Outline);
        canvas.Fill(Brush.Cut(area.Grow(9 * unit), cut + 4 * unit), Color);
    }
}

/// <summary>A place for a card: a well with a dashed line.</summary>
sealed record CardPlace(SKColor Color) : Sprite
{
    public override float Margin => 4;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float unit = CardMeasure.Unit(area), cut = 22 * unit;
        new WellFace(cut, .42f).Draw(canvas, area);
        using var dashes = SKPathEffect.CreateDash([16 * unit, 13 * unit], 0);
        using var line = new SKPaint { IsAntialias = true, Color = Color.Fade(.7f), Style = SKPaintStyle.Stroke, StrokeWidth = 4 * unit, PathEffect = dashes };
        canvas.DrawPath(Brush.Cut(area.Grow(-9 * unit), cut * .8f), line);
    }
}

/// <summary>What lies over a card that the player does not have yet.</summary>
sealed record CardShade : Sprite
{
    public override float Margin => 6;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float unit = CardMeasure.Unit(area);
        canvas.Fill(Brush.Cut(area.Grow(4 * unit), 25 * unit), Colors.Outline.Fade(.62f));
    }
}

sealed record DropFace : Sprite
{
    public override float Margin => 12;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float s = area.Width;
        SKPoint At(float x, float y) => new(area.MidX + x * s, area.MidY + y * s);
        using var shape = Brush.Polygon(s * .06f,
            At(0, -.53f), At(.36f, -.04f), At(.36f, .2f), At(.18f, .47f),
            At(-.18f, .47f), At(-.36f, .2f), At(-.36f, -.04f));
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = Colors.Outline,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = s * .07f,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(shape, paint);
        new VectorIcon("mana_drop").Draw(canvas, area);
    }
}
