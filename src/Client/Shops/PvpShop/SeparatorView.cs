using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PvpShop;

/// <summary>Stands on the experience bar where a level begins: its name above, its threshold on a node.</summary>
public sealed class SeparatorView : Widget
{
    readonly Text topLabel = Outlined("", 36), botLabel = Label("", 32);

    public void SetText(string topText, string botText)
    {
        topLabel.Value = topText;
        botLabel.Value = botText;
    }

    protected override Component Build() => Layers(Level(botLabel, 104).Pin(.5f, .5f), topLabel.Pin(.5f, .5f, 0, 88));
}
