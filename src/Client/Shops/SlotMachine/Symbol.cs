using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SlotMachine;

/// <summary>One symbol of a reel, perhaps with an amount.</summary>
public sealed class Symbol : Widget
{
    readonly Image image = new Image { CatchesTaps = false }.Fill();
    readonly Text label = Outlined("", 36);
    (string Key, int Count) shown;

    public void SetSymbol(string key, Sprite sprite, int count)
    {
        image.Sprite = sprite;
        // A turning reel sets the same symbol in every frame.
        if (shown == (key, count)) return;
        shown = (key, count);
        Object.Name = $"symbol_{key}";
        label.Value = count == 0 ? "" : $"{count}";
    }

    protected override Component Build() => Layers(image, label.Pin(.5f, 0, 0, 14));
}
