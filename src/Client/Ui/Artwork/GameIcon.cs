/*
 * Answers to a single name with a picture built from back to front: outline, shaded face, facet,
 * then the nexus.
 */
using Engine;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>The game's own icon: a nexus on a button.</summary>
sealed record GameIcon : Sprite
{
    [Sprites("art")]
    static Sprite? Find(string name) => name == "icon" ? new GameIcon() : null;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float edge = area.Width * .04f;
        // Growing by a negative edge shrinks the face, so that 4% of the width stays visible
        // around it as a rim.
        var face = area.Grow(-edge);
        canvas.Fill(Brush.Cut(area, area.Width * .16f), Colors.Outline);
        using var shape = Brush.Cut(face, face.Width * .15f);
        canvas.Shade(shape, face, Tone.Slate.Top, Tone.Slate.Side);
        canvas.Facet(shape, face, .13f);
        var castle = SKRect.Create(
            area.Left + area.Width * .04f, area.Top + area.Height * .02f, area.Width * .92f, area.Height * .92f);
        new Picture("art/nexus.png").Draw(canvas, castle);
    }
}
