/*
 * Paints a flag on a pole from back to front: the outline, the cloth, then the pole and the knob
 * on its top. The cloth has a fixed height, so a taller area only lengthens the pole.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>A swallow-tailed flag in the player's colour, on a pole at the left edge.</summary>
public sealed record PennantFace : Sprite
{
    const float cloth = 76, notch = 26, pole = 10;

    public override float Margin => 12;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float left = area.Left + pole, top = area.Top + 12;
        using var flag = Brush.Polygon(5,
            new(left, top), new(area.Right, top), new(area.Right - notch, top + cloth / 2),
            new(area.Right, top + cloth), new(left, top + cloth));
        // Comes before the cloth, whose fill then covers what the stroke leaves inside the shape.
        canvas.Shade(flag, area, stroke: 8, (0, Colors.Outline), (1, Colors.Outline));
        canvas.Shade(flag, new(left, top, area.Right, top + cloth), SideTone.Player.PanelTop, SideTone.Player.PanelBottom);
        canvas.Facet(flag, new(left, top, area.Right, top + cloth), .1f);
        new FillFace(Filling.Gold.Top, Filling.Gold.Bottom, 3, Outline: 4, Gloss: 0)
            .Draw(canvas, new(area.Left, top, left, area.Bottom));
        // Centred on the pole, it reaches 6 beyond the area's left and top, within Margin.
        new NodeFace(Filling.Gold.Top, Filling.Gold.Bottom)
            .Draw(canvas, SKRect.Create(area.Left + pole / 2 - 11, area.Top - 6, 22, 22));
    }
}
