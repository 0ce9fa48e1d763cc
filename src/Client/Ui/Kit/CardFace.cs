/*
 * Draws a complete card in one pass, from the name of an image and a rarity. Draw lays down
 * shadow, outline and frame, then clips to the inside of the frame for the ground, the picture and
 * the foot, and sets the pips on the foot's edge last. DrawGround and DrawPicture paint beyond
 * that inside and rely on the clip that Draw has set.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>Frame, ground and picture of a card; units are parts of 200 of its width.</summary>
sealed record CardFace(string Picture, Rarity Rarity) : Sprite
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public override float Margin => 34;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float unit = area.Width / 200, cut = 22 * unit, foot = area.Bottom - 52 * unit;
        canvas.Fill(Brush.Cut(area.Lower(9 * unit), cut), Colors.Outline.Fade(.5f), 8 * unit);
        canvas.Fill(Brush.Cut(area.Grow(4 * unit), cut + 4 * unit), Colors.Outline);
        canvas.Shade(Brush.Cut(area, cut), area, Rarity.Top, Rarity.Bottom);
        canvas.Save();
        canvas.ClipPath(Brush.Cut(area.Grow(-8 * unit), cut - 4 * unit), SKClipOperation.Intersect, true);
        DrawGround(canvas, area);
        DrawPicture(canvas, area, foot);
        // Comes after the picture, to cover the part of it that reaches below the foot's edge.
        using (var paint = new SKPaint { Color = Rarity.Foot.Fade(.95f) }) canvas.DrawRect(area with { Top = foot }, paint);
        using (var paint = new SKPaint { Color = Rarity.Top.Fade(.85f) }) canvas.DrawRect(area.Left, foot - 1.5f * unit, area.Width, 4 * unit, paint);
        canvas.Restore();
        for (int pip = 0; pip < Rarity.Pips; pip++)
        {
            // Centres the row whatever its length: three pips stand at -20, 0 and 20 units from
            // the middle, two at -10 and 10.
            var place = new SKPoint(area.MidX + (pip - (Rarity.Pips - 1) / 2f) * 20 * unit, foot);
            canvas.Fill(Brush.Diamond(place, 23 * unit, 23 * unit), Rarity.Foot);
            canvas.Fill(Brush.Diamond(place, 13 * unit, 13 * unit), Rarity.Top);
        }
    }

    void DrawGround(SKCanvas canvas, SKRect area)
    {
        using var shader = SKShader.CreateRadialGradient(new(area.MidX, area.Top + area.Height * .42f), area.Height * .6f, [Rarity.Glow, Rarity.Rim], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(area, paint);
        canvas.Facet(Brush.Cut(area, 0), area, .07f);
    }

    /// <summary>The tile that the figure stands on ends at the foot's upper edge.</summary>
    void DrawPicture(SKCanvas canvas, SKRect area, float foot)
    {
        // On a card 200 wide the picture is 226 wide, so 13 units on either side are clipped.
        // About 204.5 units of its height stand above the foot's edge and 21.5 below.
        float size = area.Width * 1.13f;
        canvas.DrawImage(Assets.Image($"cards/{Picture}.png"), SKRect.Create(area.MidX - size / 2, foot - size * .905f, size, size), smooth);
    }
}
