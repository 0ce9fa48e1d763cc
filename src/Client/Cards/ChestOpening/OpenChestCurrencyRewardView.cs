using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

public sealed class OpenChestCurrencyRewardView(CurrencyTypeEnum currency, int amount) : OpenChestBaseRewardView
{
    [ZInject] readonly RewardsController rewardsController = null!;
    readonly Image icon = new() { CatchesTaps = false };
    readonly Text amountLabel = Label(GuiHelpers.ToNumberString(amount, alwaysSign: true), 42, Helper.GetCurrencyColor(currency));

    protected override Component Build() => Row(10, highlight.Fill(), icon.Size(52, 52), amountLabel).Pad(24, 0, 26, 0).On(Strip(.72f, 18)).Height(72);

    protected override void Created()
    {
        base.Created();
        icon.Sprite = Assetry.LoadSprite(rewardsController.GetDefaultIconByRewards(new ItemData(currency, amount), RewardIconTypeEnum.Mini)!);
    }

    protected override void SetHighlightColor(RewardHighlightWidget highlight) => highlight.SetColor(currency);
}
