using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>What something cost before its discount, struck through. It stands on the upper edge of the price's button.</summary>
/// <param name="size">That of its digits.</param>
public sealed class OldPrice(float size = 25) : Widget
{
    readonly Text oldPriceLabel = Small("", Colors.Sentence, size);
    readonly Image oldPriceIcon = new Image { CatchesTaps = false }.Size(size * 1.15f, size * 1.15f);

    /// <param name="discount">0.25 for 25 percent. Without one, and where all is taken off, there is no old price.</param>
    public void Show(int amount, float discount, Sprite? icon)
    {
        if (discount is <= 0 or >= 1) Hide();
        else Show(GuiHelpers.ToNumberString((long)Math.Round(amount / (1 - (double)discount))), icon);
    }

    public void Show(string price, Sprite? icon = null)
    {
        Object.Active = price != "";
        oldPriceLabel.Value = price;
        oldPriceIcon.Sprite = icon;
        oldPriceIcon.Object.Active = icon != null;
    }

    public void Hide() => Object.Active = false;

    protected override Component Build()
    {
        var line = new Image(new ShadeFace(Colors.Enemy, Colors.Enemy)) { CatchesTaps = false }.Fill();
        line.Rect.AnchorMin = new(0, .5f);
        line.Rect.AnchorMax = new(1, .5f);
        line.Rect.SizeDelta = new(8, 3);
        line.Rect.Rotation = 8;
        var strip = new Image(Strip(.9f, 10)) { CatchesTaps = false }.Fill();
        return Row(6, strip, oldPriceIcon, oldPriceLabel.With(line)).Pad(14, 0, 14, 0);
    }
}
