using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.RewardWindow;

/// <summary>One reward at a time, each until the player has taken it.</summary>
[Template("rewards")]
public sealed class RewardsView : BaseView
{
    const float autoCloseTime = 1;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;
    readonly Text titleLabel = Title("", 84);
    readonly RewardsPictureView pictureView = new();
    readonly RewardsCardView cardView = new();
    readonly KitButton confirmButton = new(Tone.Yellow, "general_btn_take", 68) { Glows = true, Cut = 32 };
    bool isConfirmed;

    public override Button? EnterButton => confirmButton;

    /// <summary>Experience needs no window: it is seen in the top bar.</summary>
    public static bool IsShown(ItemData reward) => reward.type != RewardTypeEnum.PlayerExp;

    /// <summary>Counts each kind when the player has taken the last of it.</summary>
    /// <param name="title">Empty for the usual one.</param>
    /// <param name="autoMode">Each reward is taken by itself after a second.</param>
    public async Task ApplyRewards(string title, bool autoMode, bool applyRewards, ItemData[] rewards, CancellationToken token)
    {
        token = this.GetTokenWithDestroy(token);
        titleLabel.Value = title is { Length: > 0 } ? title : localizationService.LocalizedOrKey("general_reward_title");
        foreach (var group in rewards.GroupBy(reward => reward.type))
        {
            foreach (var same in group.Where(IsShown).GroupBy(reward => reward.item))
                if (Show([.. same])) await WaitButton(autoMode, token);
            if (applyRewards) userInventoryController.AddKeptItems(group);
        }
    }

    protected override Component Build()
    {
        var stage = Layers(
            Shine(900).Pin(.5f, .5f, 0, 120),
            titleLabel.Pin(.5f, 1, 0, -200),
            pictureView.Fill(),
            cardView.Fill(),
            confirmButton.Size(700, 172).Pin(.5f, 0, 0, 184));
        return Layers(new PageBackground(Hue.Home).Fill(), new Image(Dark(.45f)).Fill(), stage.OnStage());
    }

    protected override void Created()
    {
        pictureView.Object.Active = cardView.Object.Active = false;
        confirmButton.Clicked += () => isConfirmed = true;
    }

    /// <summary>False for what the game does not know.</summary>
    bool Show(ItemData[] rewards)
    {
        var first = rewards[0];
        bool isCard = first.type is RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock;
        var card = isCard ? cardService.GetCardSync(new(first.item)) : null;
        if (first.type == RewardTypeEnum.Unknown || (isCard && card == null))
        {
            EngineConsole.LogError($"Failed to show a reward: {first}");
            return false;
        }
        (pictureView.Object.Active, cardView.Object.Active) = (!isCard, isCard);
        if (card == null) pictureView.Show(rewards);
        else cardView.Show(card, first.type == RewardTypeEnum.CardUnlock ? null : rewards.Sum(reward => reward.count));
        if (card == null) audioController.PlayCurrency(first.currencyItem);
        else audioController.PlayCard(card.Rarity);
        return true;
    }

    Task WaitButton(bool isAutomatic, CancellationToken token)
    {
        isConfirmed = false;
        double end = clock.Unscaled + autoCloseTime;
        return Wait.Until(() => isConfirmed || (isAutomatic && clock.Unscaled >= end), token);
    }
}
