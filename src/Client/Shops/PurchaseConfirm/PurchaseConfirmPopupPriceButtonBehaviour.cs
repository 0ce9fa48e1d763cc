using Engine;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PurchaseConfirm;

/// <summary>Says on the edge of a price button how often the item can still be had for such a price.</summary>
public sealed class PurchaseConfirmPopupPriceButtonBehaviour : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Stack amountContainer = Row(0);
    readonly Text amountLabel = Small("", Colors.Cream);

    public void SetAmount(bool hasAmount, int amount)
    {
        amountContainer.Object.Active = hasAmount;
        string count = amount is >= 0 and <= 99 ? GuiHelpers.ToNumberString(amount) : "99+";
        amountLabel.Value = localizationService.Localize("purchase_confirm_amount", count);
    }

    protected override Component Build()
    {
        var strip = new Image(Strip(.9f)) { CatchesTaps = false }.Fill();
        return Layers(amountContainer.With(strip, amountLabel).Pad(16, 2, 16, 2));
    }
}
