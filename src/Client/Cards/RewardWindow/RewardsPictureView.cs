using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.RewardWindow;

/// <summary>Money, a chest, a new arena: whatever has a picture and a name.</summary>
public sealed class RewardsPictureView : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    readonly Image icon = new() { CatchesTaps = false };
    readonly RewardHighlightWidget highlight = new();
    readonly Text nameLabel = Title("", 72), amountLabel = Outlined("", 100);

    /// <param name="rewards">Several of the same thing.</param>
    public void Show(ItemData[] rewards)
    {
        var first = rewards[0];
        int amount = rewards.Sum(reward => reward.count);
        bool isMoney = first.type == RewardTypeEnum.Currency;
        highlight.SetColor(first);
        icon.Sprite = PrizePicture.Of(rewardsController.GetDefaultIconByRewards(first, RewardIconTypeEnum.Default));
        nameLabel.Value = localizationService.LocalizedOrKey(rewardsController.GetDefaultNameKeyByRewards(rewards));
        amountLabel.Value = isMoney ? GuiHelpers.ToNumberString(amount) : amount > 1 ? $"x{amount}" : "";
        amountLabel.Color = isMoney ? Helper.GetCurrencyColor(first.currencyItem) : Colors.Cream;
    }

    protected override Component Build() =>
        Layers(
            highlight.Size(460, 460).Pin(.5f, .5f, 0, 120),
            icon.Size(620, 620).Pin(.5f, .5f, 0, 120),
            nameLabel.Pin(.5f, .5f, 0, -250),
            amountLabel.Pin(.5f, .5f, 0, -370));
}
