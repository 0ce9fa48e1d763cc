/*
 * Holds the picture, name and highlight that the chest and currency views share. A derived view
 * calls Show for each reward and does its own waiting, since Show returns as soon as the widgets
 * are filled. It may also override Build to lay more on top, as the currency view does with its
 * amount.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.RewardWindow;

/// <summary>A reward that is shown by a picture and a name.</summary>
public abstract class RewardsPictureView : Widget
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    readonly Image icon = new() { CatchesTaps = false };
    readonly RewardHighlightWidget highlight = new();
    readonly Text nameLabel = Title("", 72);

    protected void Show(ItemData reward)
    {
        highlight.SetColor(reward);
        icon.Sprite = PrizePicture.Of(rewardsController.GetDefaultIconByRewards(reward, RewardIconTypeEnum.Default));
        // The name is asked for with a list of one, so it describes this reward alone and not the
        // whole group.
        nameLabel.Value = localizationService.LocalizedOrKey(rewardsController.GetDefaultNameKeyByRewards([reward]));
        audioController.PlayCurrency(reward.currencyItem);
    }

    protected override Component Build() =>
        Layers(
            highlight.Size(460, 460).Pin(.5f, .5f, 0, 120),
            icon.Size(620, 620).Pin(.5f, .5f, 0, 120),
            nameLabel.Pin(.5f, .5f, 0, -250));
}
