/*
 * Shows a batch of rewards group by group and adds them to the inventory if asked to. ApplyRewards
 * groups the items by type, and Show passes each group to the currency, card or chest view, of
 * which one at most is active. These views call back GetWaitButtonToken after each picture, so the
 * button or the timer moves them on. The flags autoClose and isConfirmed belong to the whole
 * window, so calls to ApplyRewards must follow one another and not overlap.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Inventory;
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

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;
    readonly Text titleLabel = Title("", 84);
    readonly RewardsCurrencyView currencyView = new();
    readonly RewardsCardView cardView = new();
    readonly RewardsChestView chestView = new();
    readonly KitButton confirmButton = new(Tone.Yellow, "general_btn_take", 68) { Glows = true, Cut = 32 };
    bool autoClose, isConfirmed;

    public override Button? EscapeButton => confirmButton;
    public override Button? EnterButton => confirmButton;

    /// <summary>Experience is seen in the top bar, and a card that opens by its first copy.</summary>
    public static bool IsShown(ItemData reward) => reward.type is not (RewardTypeEnum.PlayerExp or RewardTypeEnum.CardUnlock);

    /// <summary>Adds each kind to what the player owns when he has taken the last of it, and the rest when the window closes.</summary>
    /// <param name="title">Empty for the usual one.</param>
    /// <param name="autoMode">Each reward is taken by itself after a second.</param>
    public async Task ApplyRewards(string title, bool autoMode, bool applyRewards, ItemData[] rewards, CancellationToken token)
    {
        autoClose = autoMode;
        // From here on the waits also end when this view is destroyed, which leads to the finally
        // block below.
        token = this.GetTokenWithDestroy(token);
        titleLabel.Value = title is { Length: > 0 } ? title : localizationService.LocalizedOrKey("general_reward_title");
        var unseen = new Queue<IGrouping<RewardTypeEnum, ItemData>>(rewards.GroupBy(reward => reward.type));
        try
        {
            // The group is only peeked at while it is shown, so it is still queued if Show throws.
            // With Currency taken and CardExp cancelled, the finally block counts CardExp and
            // whatever follows it; Currency isn't counted twice.
            while (unseen.TryPeek(out var group))
            {
                await Show(group, token);
                // Taken off the queue before it is counted, so a failure while adding can't make
                // the finally block add it again.
                Count(unseen.Dequeue());
            }
        }
        finally
        {
            while (unseen.TryDequeue(out var group)) Count(group);
        }

        void Count(IEnumerable<ItemData> group)
        {
            if (applyRewards) userInventoryController.AddKeptItems(group);
        }
    }

    /// <summary>Ends when the player has taken what is shown.</summary>
    public Task GetWaitButtonToken(CancellationToken token)
    {
        // Cleared for each picture, otherwise the tap that took the last one would take this one
        // too.
        isConfirmed = false;
        confirmButton.Renew();
        // Unscaled time keeps the automatic mode going when the game's time scale is zero.
        double end = clock.Unscaled + autoCloseTime;
        // In automatic mode a tap can still end the wait before the second is over; otherwise only
        // the button counts.
        return Wait.Until(() => isConfirmed || (autoClose && clock.Unscaled >= end), token);
    }

    public void OnConfirmClick() => isConfirmed = true;

    protected override Component Build()
    {
        var stage = Layers(
            Shine(900).Pin(.5f, .5f, 0, 120),
            titleLabel.Pin(.5f, 1, 0, -200),
            currencyView.Fill(),
            cardView.Fill(),
            chestView.Fill(),
            confirmButton.Size(700, 172).Pin(.5f, 0, 0, 184));
        return Layers(Dusk(Hue.Home), stage.OnStage());
    }

    protected override void Created()
    {
        // No part may be seen before ShowOnly has picked the first one.
        HideParts();
        confirmButton.Clicked += OnConfirmClick;
    }

    async Task Show(IGrouping<RewardTypeEnum, ItemData> group, CancellationToken token)
    {
        switch (group.Key)
        {
            case RewardTypeEnum.Currency: await ShowOnly(currencyView).ApplyCurrencies(group, GetWaitButtonToken, token); break;
            case RewardTypeEnum.CardExp: await ShowOnly(cardView).ApplyCards(group, GetWaitButtonToken, token); break;
            case RewardTypeEnum.Chest: await ShowOnly(chestView).ApplyChests(group, GetWaitButtonToken, token); break;
            // The same two types that IsShown leaves out. Show returns at once, and ApplyRewards
            // still counts them.
            case RewardTypeEnum.CardUnlock or RewardTypeEnum.PlayerExp: break;
            default: EngineConsole.LogError($"Failed to show rewards: Unknown reward type '{group.Key}'"); break;
        }
    }

    void HideParts()
    {
        chestView.Object.Active = false;
        cardView.Object.Active = false;
        currencyView.Object.Active = false;
    }

    /// <summary>
    /// Returns the part with its own type, so that the caller can go straight on to its Apply
    /// method.
    /// </summary>
    T ShowOnly<T>(T part) where T : Component
    {
        HideParts();
        part.Object.Active = true;
        return part;
    }
}
