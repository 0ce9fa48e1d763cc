/*
 * Runs the opening of one chest from the closed lid to the player's confirmation. ApplyReward goes
 * through Open, then Reveal for each type of reward, then the results, and adds each group to the
 * inventory once it has been seen or the run is broken off. Input handlers don't steer this path
 * directly: they set flags such as isTapped, isConfirmed and isHidden, which the waits look at.
 * Pressing the screen changes the speed of the shared clock until the results lock it. Open resets
 * all this state, so one view can open several chests in turn.
 */
using Engine;
using Halden.App;
using Halden.Cards.Chests;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Ads;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.SyncAssetry;
using Halden.Ui;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>
/// Opens a chest: a tap lifts the lid, each thing comes out by itself, and in the end all of them are seen together.
/// While the screen is held everything runs faster.
/// </summary>
[Template("open_chest_reward_popup")]
public sealed class OpenChestRewardPopupView : BaseView, IPressable, IClickable
{
    const float timeScale = 3, shortCloseTime = 1, longCloseTime = 7, chestShowTime = .4f, rewardDelayTime = .19f;
    const float lightTime = .6f, closedLight = .5f, pulse = 1.08f, pulseTime = .8f;
    public const string AdActionId = "chest_film";

    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;
    readonly ChestPreview chestContainer = new();
    readonly ChestCardPanel cardContainer = new();
    readonly ChestCurrencyPanel currencyContainer = new();
    readonly ChestResults resultsContainer = new();
    readonly Image light = Shine(1050);
    readonly Text titleLabel = Title("", 84), cardNumberLabel = Small("", Colors.Cream, 32), tapLabel = Heading("chest_tap_to_open", 52);
    /// <summary>
    /// Built in the constructor, because a field initializer can't use cardNumberLabel.
    /// </summary>
    readonly Stack cardNumberContainer;
    Button openButton = null!;
    /// <summary>
    /// The clock's speed when the opening began; letting go of the screen returns to it, whatever
    /// it was.
    /// </summary>
    float defaultTimeScale = 1;
    /// <summary>
    /// The pointer that holds the screen and so owns the faster speed; null while nobody does.
    /// </summary>
    Pointer? pointer;
    bool lockTimeScale, isTapped, isConfirmed, isHidden, hasAskedForAdvert;

    public OpenChestRewardPopupView() =>
        cardNumberContainer = Row(8, Icon("cards", 37, 0), Small("chest_cards_left", Colors.Cream, 32), cardNumberLabel)
            .Pad(20, 0, 20, 0).On(Strip(cut: 15)).Height(56);

    /// <summary>With the advert that the player wants to see.</summary>
    public event Action<string>? onAdClick;

    public override Button? EscapeButton => EnterButton;
    /// <summary>
    /// The tap prompt comes first while its button is enabled, after that the button that confirms
    /// the results. openButton is set in Created, so this can't be asked earlier.
    /// </summary>
    public override Button? EnterButton => openButton.IsEnabled ? openButton : resultsContainer.ConfirmButton;

    /// <summary>Ends when the player has seen everything. If he is interrupted, he gets the rest without seeing it.</summary>
    /// <param name="hasAdKey">A film would add something, if there is one to show by the time of the results.</param>
    /// <param name="autoMode">Runs without the player.</param>
    public async Task ApplyReward(ChestModel chest, bool hasAdKey, bool autoMode, bool applyRewards, ItemData[] rewards, CancellationToken token)
    {
        // From here on the destruction of the view cancels the waits as well.
        token = this.GetTokenWithDestroy(token);
        // Groups keep the order in which their types first occur: card, currency, card gives the
        // two cards first and then the currency. A group holds at least one entry, which Reveal
        // relies on.
        var unseen = new Queue<ItemData[]>(rewards.GroupBy(reward => reward.type).Select(group => group.ToArray()));
        try
        {
            await Open(chest, autoMode, token);
            ShowCardNumber(rewards.Count(reward => reward.type == RewardTypeEnum.CardExp));
            // A group leaves the queue after its reveal, not before. If the second of three is
            // interrupted, the first has been counted here and the other two are still queued for
            // the finally block, so nothing is lost or counted twice.
            while (unseen.TryPeek(out var group))
            {
                await Reveal(group, token);
                Count(unseen.Dequeue());
            }
            cardNumberContainer.Object.Active = false;
            titleLabel.Object.Active = true;
            // Asked now and not at the start, since a film may have become available or run out
            // during the reveals.
            bool hasAd = hasAdKey && adsService.IsAvailable(AdActionId);
            await resultsContainer.ApplyResults(rewards, hasAd, token);
            // From here a press no longer speeds up the clock, and one still held loses its
            // effect, so the time below runs at the normal speed.
            lockTimeScale = true;
            clock.Speed = defaultTimeScale;
            double end = clock.Scaled + (hasAd ? longCloseTime : shortCloseTime);
            // Automatic mode closes after 1 scaled second, or 7 if a film is on offer. Once the
            // player has asked for the film this limit no longer applies, and the window waits
            // until it is confirmed or hidden.
            await Wait.Until(() => isConfirmed || isHidden || (autoMode && !hasAskedForAdvert && clock.Scaled >= end), token);
        }
        finally
        {
            while (unseen.TryDequeue(out var group)) Count(group);
        }

        void Count(ItemData[] group)
        {
            if (applyRewards) userInventoryController.AddKeptItems(group);
        }
    }

    /// <summary>Shows the closed chest. False when there is no model of it; the chest can be opened all the same.</summary>
    public bool UpdatePreview(string? path)
    {
        try
        {
            return chestContainer.Show(path);
        }
        catch (AssetException error)
        {
            EngineConsole.LogError($"Failed to create chest preview: Can't load '{path}'");
            EngineConsole.LogException(error);
            return false;
        }
    }

    /// <summary>The film that the player asked for could not be shown.</summary>
    public void OfferAdvert() => resultsContainer.OfferAdvert(true);

    public Task AppendAdRewards(ItemData[] rewards, CancellationToken token) => resultsContainer.Append(rewards, this.GetTokenWithDestroy(token));

    public void Press(Pointer pointer)
    {
        // A second finger changes nothing while the first is down.
        if (this.pointer != null || lockTimeScale) return;
        this.pointer = pointer;
        clock.Speed = timeScale;
    }

    public void Release(Pointer pointer)
    {
        // Lifting any finger but the one that started the speed-up leaves it running.
        if (this.pointer != pointer) return;
        this.pointer = null;
        clock.Speed = defaultTimeScale;
    }

    /// <summary>
    /// A tap anywhere on the screen counts like one on the prompt; Open alone reads the flag.
    /// </summary>
    public void Click(Pointer pointer) => isTapped = true;

    public void OnConfirmClick() => isConfirmed = true;

    public void OnAdClick()
    {
        // The offer is blocked before the event goes out, so a quick second click can't ask for
        // another film. OfferAdvert brings it back if this one fails.
        resultsContainer.OfferAdvert(false);
        hasAskedForAdvert = true;
        onAdClick?.Invoke(AdActionId);
    }

    /// <summary>Nobody can click on a hidden chest, so the opening waits for no click any more.</summary>
    public override void OnHide() => isHidden = true;

    protected override Component Build() =>
        Layers(
            Dusk(Hue.Home),
            Layers(
                light.Pin(.5f, .5f, 0, -340),
                titleLabel.Pin(.5f, 1, 0, -128), cardNumberContainer.Pin(.5f, 1, 0, -96),
                chestContainer.Pin(.5f, .5f, 0, -350), tapLabel.Pin(.5f, .5f, 0, -760),
                cardContainer.Fill(), currencyContainer.Fill(), resultsContainer.Fill())
            .OnStage());

    protected override void Created()
    {
        resultsContainer.onConfirmClick += OnConfirmClick;
        resultsContainer.onAdClick += OnAdClick;
        openButton = tapLabel.Object.Add(new Button());
        openButton.Clicked += () => isTapped = true;
        tapLabel.Rect.ScaleTo(pulse, pulseTime).Ease(Ease.InOutSine).Repeat(Rounds.Yoyo);
    }

    /// <summary>The closed chest waits for a tap, if there is a model of it to tap on.</summary>
    async Task Open(ChestModel chest, bool autoMode, CancellationToken token)
    {
        // Read before a press can change it; the lock left over from an earlier chest is lifted
        // right after.
        defaultTimeScale = clock.Speed;
        lockTimeScale = false;
        isTapped = false;
        isConfirmed = false;
        isHidden = false;
        hasAskedForAdvert = false;
        titleLabel.Value = localizationService.LocalizedOrKey(chest.Name ?? "");
        foreach (var part in (Component[])[cardContainer, currencyContainer, resultsContainer, cardNumberContainer, tapLabel]) part.Object.Active = false;
        titleLabel.Object.Active = true;
        light.Alpha = closedLight;
        bool hasPreview = UpdatePreview(chest.Preview);
        await Wait.Seconds(chestShowTime, Timing.Scaled, token);
        // Without a model, or in automatic mode, the chest opens without a tap.
        if (hasPreview && !autoMode)
        {
            // Forgets taps made while the closed chest was still being shown, so that one of them
            // doesn't open it before the prompt is seen.
            isTapped = false;
            tapLabel.Object.Active = true;
            await Wait.Until(() => isTapped || isHidden, token);
            // Ends ApplyReward by way of its finally block, which still counts all the rewards, as
            // none has been revealed yet.
            if (isHidden) throw new OperationCanceledException();
            tapLabel.Object.Active = false;
        }
        audioController.PlaySound(AudioConstant.chestOpen);
        titleLabel.Object.Active = false;
        light.Rect.Scale = new(.6f);
        // Neither tween is awaited: the light grows for .6 seconds while the lid opens, and the
        // first reward comes out after .19.
        light.FadeTo(1, lightTime);
        light.Rect.ScaleTo(1, lightTime);
        chestContainer.Open();
        await Wait.Seconds(rewardDelayTime, Timing.Scaled, token);
    }

    async Task Reveal(ItemData[] group, CancellationToken token)
    {
        // The first entry speaks for the whole group, as ApplyReward has grouped by type. An
        // unknown type is logged and skipped here, but ApplyReward still counts it.
        if (group[0].type == RewardTypeEnum.Currency) await ApplyCurrencies(group, token);
        else if (group[0].type == RewardTypeEnum.CardExp) await ApplyCards(group, token);
        else EngineConsole.LogError($"Failed to show a reward: Unknown type {group[0].type}");
    }

    async Task ApplyCurrencies(ItemData[] rewards, CancellationToken token)
    {
        // One reveal for each currency, with all its entries handed over together.
        foreach (var currency in rewards.GroupBy(reward => reward.currencyItem))
        {
            chestContainer.Open();
            await currencyContainer.Reveal([.. currency], chestContainer.Mouth, token);
        }
    }

    async Task ApplyCards(ItemData[] rewards, CancellationToken token)
    {
        var cards = rewards.GroupBy(reward => reward.item ?? "", reward => reward.count).ToArray();
        for (int i = 0; i < cards.Length; i++)
        {
            // Counts the cards still to come: with three of them it shows 2, 1 and 0. It is set
            // before the lookup, so a card that isn't found also moves the count on.
            cardNumberLabel.Value = $"{cards.Length - i - 1}";
            if (cardService.GetCardSync(new(cards[i].Key)) is { } card)
            {
                chestContainer.Open();
                await cardContainer.Reveal(card, cards[i].Sum(), chestContainer.Mouth, token);
            }
            else EngineConsole.LogError($"Failed to show a reward: Card '{cards[i].Key}' not found");
        }
    }

    void ShowCardNumber(int count)
    {
        // With one card or none there is nothing to count down, so the strip stays hidden.
        cardNumberContainer.Object.Active = count > 1;
        cardNumberLabel.Value = $"{count}";
    }
}
