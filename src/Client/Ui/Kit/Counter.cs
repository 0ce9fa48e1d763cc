/*
 * Puts an icon, an amount and a plus button in one row on a well. Show chooses the icon, the
 * colour and whether the button is there, and may be called again for another currency, while
 * Amount changes only the text.
 */
using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>An amount of a currency, perhaps with a button that sells more of it.</summary>
public sealed class Counter : Widget
{
    readonly Stack content = Row(10);

    public readonly Image Icon = new Image { CatchesTaps = false }.Size(68, 68);
    public readonly Text Label = Pieces.Label("", 36);
    public readonly KitButton Plus = new(Tone.Lime, Pieces.Icon("plus", 30, 0, Tone.Lime.Label)) { Cut = 12 };

    public Counter() { }
    public Counter(string icon, SKColor color, bool sells = false) => Show(new VectorIcon(icon, Shadow: 3), color, sells);

    public long Amount { set => Label.Value = GuiHelpers.ToNumberString(value); }

    public void Show(Sprite icon, SKColor color, bool sells)
    {
        Icon.Sprite = icon;
        Label.Color = color;
        Plus.Object.Active = sells;
        // The negative values let the icon and the button reach past the row's ends. Without a
        // button, 22 units keep the number off the edge.
        content.Padding = new(-6, 0, sells ? -2 : 22, 0);
    }

    protected override Component Build()
    {
        Label.Align = 1;
        return content.With(Icon, Label.Grow(), Plus.Size(60, 60)).On(Well(opacity: .85f)).Height(64);
    }
}
