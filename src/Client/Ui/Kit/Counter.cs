using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>An amount of a currency, perhaps with a key that sells more of it.</summary>
public sealed class Counter(string icon, SKColor color, bool sells = false) : Widget
{
    readonly Text amount = Label("0", 36, color);

    public readonly Key Plus = new(Tone.Lime, Icon("plus", 30, 0, Tone.Lime.Label)) { Cut = 12 };

    public long Amount { set => amount.Value = Number(value); }

    protected override Component Build()
    {
        amount.Align = 1;
        Plus.Object.Active = sells;
        return Row(10, Icon(icon, 68), amount.Grow(), Plus.Size(60, 60)).Pad(-6, 0, sells ? -2 : 22, 0).On(Well()).Height(64);
    }
}
