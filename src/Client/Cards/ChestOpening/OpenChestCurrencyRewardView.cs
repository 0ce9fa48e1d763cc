/*
 * Shows an amount of one currency as an icon and a signed number in that currency's colour.
 * ApplyCurrency fills the tile and remembers the currency, from which the highlight later takes
 * its colour.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>The money of one currency that lay in a chest.</summary>
[Template("open_chest_currency_reward")]
public sealed class OpenChestCurrencyRewardView : OpenChestBaseRewardView
{
    [ZInject] readonly RewardsController rewardsController = null!;
    readonly Image icon = new() { CatchesTaps = false };
    readonly Text amountLabel = Label("", 42);
    CurrencyTypeEnum currentCurrency;

    public async Task ApplyCurrency(CurrencyTypeEnum currency, int amount, CancellationToken token)
    {
        currentCurrency = currency;
        // The text is set before the icon is awaited, so the amount doesn't depend on how long the
        // icon takes. The ItemData below serves just to look up that icon.
        amountLabel.Value = GuiHelpers.ToNumberString(amount, alwaysSign: true);
        amountLabel.Color = Helper.GetCurrencyColor(currency);
        icon.Sprite = await rewardsController.GetDefaultIconByRewards(new ItemData(currency, amount), RewardIconTypeEnum.Mini, token);
    }

    protected override Component Build() =>
        Row(10, highlight.Fill(), icon.Size(52, 52), amountLabel).Pad(24, 0, 26, 0).On(Strip(.72f, 18)).Height(72);

    protected override void SetHighlightColor(RewardHighlightWidget highlight) => highlight.SetColor(currentCurrency);
}
