/*
 * Paints a button from back to front: glow, shadow, outline, side, face and a light edge. A
 * pressed button keeps its lower edge, while its face and the top of its outline move down over
 * the side.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>Outlined and thick: a button.</summary>
sealed record ButtonFace(Tone Tone, bool IsDown = false, bool Glows = false, float? Cut = null) : Sprite
{
    public override float Margin => Glows ? 64 : 38;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        // At a height of 100 the cut is 20 and the side 8.5. Pressed, the face drops by 6.5, so 2
        // units of the side stay in sight.
        float height = area.Height, cut = Cut ?? Math.Min(24, height * .2f), side = Math.Max(6, height * .085f), drop = IsDown ? side - 2 : 0;
        if (Glows) canvas.Fill(Brush.Cut(area.Grow(10), cut + 6), Tone.Top.Fade(.55f), 18);
        if (!IsDown && Tone != Tone.Off) canvas.Fill(Brush.Cut(area.Lower(10), cut), Colors.Outline.Fade(.45f), 9);
        canvas.Fill(Brush.Cut((area with { Top = area.Top + drop }).Grow(4), cut + 2.4f), Colors.Outline);
        canvas.Fill(Brush.Cut(area with { Top = area.Top + side }, cut), Tone.Side);
        var face = new SKRect(area.Left, area.Top + drop, area.Right, area.Bottom - side + drop);
        using var shape = Brush.Cut(face, cut);
        canvas.Shade(shape, face, Tone.Top, Tone.Bottom);
        if (Tone != Tone.Off) canvas.Facet(shape, face, .13f);
        var edge = Tone.Edge;
        canvas.Shade(Brush.Cut(face.Grow(-2), cut - 1), face, 4,
            (0, edge.Fade(Tone == Tone.Off ? .35f : .95f)), (.45f, edge.Fade(.12f)), (1, edge.Fade(0)));
    }
}
