/*
 * Builds both faces of a tab once and switches between them through IsShown, which also sets the
 * width and stops the shown tab from taking clicks. The constructor chooses neither face and gives
 * no size, so the owner has to set IsShown before the button is laid out.
 */
using Halden.Ui.Kit;
using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Main;

/// <summary>A button of the tab bar: an icon alone, or wide with its name while its page is shown.</summary>
public sealed class TabButton : Button
{
    readonly Stack small, large;

    public TabButton(string icon, string name, string? mark = null)
    {
        small = Layers(Icon(icon, 78, 4).Pin(.5f, .5f, 0, 8));
        // The mark is put on the small face only, so it disappears while the tab is shown.
        if (mark != null) small.With(Mark(mark, -42, -42));
        large = Layers(Icon(icon, 112, 5).Pin(.5f, 1, 0, -58), Label(name, 38).Pin(.5f, 1, 0, -146)).On(new TabFace());
        this.With(small.Fill(), large.Fill(new Edges(6, -22, 6, 0)));
        Object.Add(new Image());
    }

    public bool IsShown
    {
        set
        {
            IsInteractable = !value;
            small.Object.Active = !value;
            large.Object.Active = value;
            this.Size(value ? 390 : 172.5f, 172);
        }
    }

    sealed record TabFace : Sprite
    {
        public override float Margin => 8;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            // Applied before any shape is cut, so that outline, fill and gloss all share the
            // longer area.
            area.Bottom += 40; // The lower corners lie beyond the window.
            canvas.Fill(Brush.Cut(area.Grow(4), 28), Colors.Outline);
            using var shape = Brush.Cut(area, 26);
            canvas.Shade(shape, area, Colors.Of("#7A66C0"), Colors.Of("#43346F"));
            canvas.Facet(shape, area, .08f);
            canvas.Shade(Brush.Cut(area.Grow(-2), 25), area, 4, (0, Colors.Of("#D3C6FF", .95f)), (.35f, Colors.Of("#D3C6FF", .1f)), (1, Colors.Of("#D3C6FF", 0)));
        }
    }
}
