/*
 * Shows one row of a chest's contents: icon, name and amount. The chest section of the purchase
 * popup reuses its rows, calling ApplyCurrency for a currency or ApplyCards for the total of
 * cards; both set the icon and leave text and colour to Show.
 */
using Engine;
using Halden.Cards.Chests;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PurchaseConfirm;

/// <summary>How much of one thing a chest holds.</summary>
public sealed class ChestLineView : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly WalletController walletController = null!;
    readonly Image icon = Icon("cards", 52);
    readonly Text descLabel = Small("", Colors.Sentence, 34), amountLabel = Label("", 38);

    public void ApplyCurrency(ChestModel.CurrencyReward drop)
    {
        icon.Sprite = walletController.GetCurrencyIcon(drop.Currency);
        // The name is looked up by reward, so a reward of one item is made up for it; the amount
        // shown comes from the drop itself.
        string nameKey = rewardsController.GetDefaultNameKeyByRewards([new ItemData(drop.Currency, drop.MaxAmount)]);
        Show(nameKey, drop.MinAmount, drop.MaxAmount, Helper.GetCurrencyColor(drop.Currency));
    }

    public void ApplyCards(int minAmount, int maxAmount)
    {
        icon.Sprite = new VectorIcon("cards");
        Show("chest_content_popup_cards_count", minAmount, maxAmount, Colors.Cream);
    }

    protected override Component Build() => Row(18, icon, descLabel, Space(), amountLabel).Pad(24, 0, 28, 0).On(RowPlate()).Height(80);

    void Show(string nameKey, int min, int max, SKColor color)
    {
        descLabel.Value = localizationService.LocalizedOrKey(nameKey);
        string least = GuiHelpers.ToNumberString(min);
        // Equal bounds give one amount and different ones a range: 5 and 5 read "x5", 5 and 10
        // read "5 - 10".
        amountLabel.Value = min == max ? $"x{least}" : $"{least} - {GuiHelpers.ToNumberString(max)}";
        amountLabel.Color = color;
    }
}
