/*
 * Shows one kind of reward on a small tile, either at once or as the outcome of a short reel spin.
 * ApplyReward switches between the two containers: Show fills the plain tile from the first item
 * and the summed count, while StartReel spins and ends when OnSpinReady completes the task source
 * in spin. The outcome is fixed by the rewards before the reel moves. The reel's event is heard
 * only while the widget is enabled, so a spin needs an enabled tile to finish.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Shops.SlotMachine;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Rewards;

/// <summary>A small tile for one kind of reward: its picture and how much there is. A bonus comes out of a small reel of the toy machine.</summary>
public sealed class MiniRewardView : Widget
{
    public const float Width = 220;
    const string win = "win", consolation = "soft1";

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly SlotsService slotsService = null!;
    readonly Stack container = Layers(), reelContainer = Layers(), window = Layers();
    readonly RewardHighlightWidget highlight = new(), reelHighlight = new();
    readonly Image artImage = new() { CatchesTaps = false };
    readonly Text countLabel = Label("", 38), nameLabel = Small("", Colors.Sentence, 27);
    /// <summary>
    /// Three symbols are in view and index 1 is the middle one.
    /// </summary>
    readonly Reel reel = new(shown: 3)
    {
        centerIndex = 1,
        size = 130,
        spacing = 60,
        arcOffset = 0,
        speed = 900,
        endTargetSpeed = 260,
        startMinSpeed = 60,
        startAcceleration = 400,
        startOffset = 30,
        endMinSpeed = 60,
        endAcceleration = 400,
        endDeceleration = 900,
        endOffset = 24,
    };
    /// <summary>
    /// Kept in a field because the reel's event brings no outcome with it.
    /// </summary>
    bool lastReelWinState;
    TaskCompletionSource? spin;
    Tween? turning;

    /// <summary>Whether the tile shows a reward.</summary>
    public bool IsValid { get; private set; }

    public async Task ApplyReward(IEnumerable<ItemData> rewardList, bool isReel, CancellationToken token)
    {
        // Copied once, as the items are gone through several times below.
        ItemData[] rewards = [.. rewardList];
        container.Object.Active = !isReel;
        reelContainer.Object.Active = isReel;
        // A plain tile needs at least one item, since Show reads the first. The reel accepts an
        // empty list and then lands on coins with a count of 0.
        if (isReel) await StartReel(rewards, this.GetTokenWithDestroy(token));
        else Show(rewards);
        IsValid = true;
    }

    public void Clear()
    {
        IsValid = false;
        reelContainer.Object.Active = false;
        container.Object.Active = false;
    }

    protected override Component Build()
    {
        // Clips the reel to the window, so symbols outside it aren't seen.
        window.Object.Add(new Mask());
        nameLabel.Wraps = true;
        nameLabel.Style = nameLabel.Style with { LineHeight = 1 };
        container.With(
            highlight.Size(100, 100).Pin(.5f, .5f),
            artImage.Size(148, 148).Pin(.5f, .5f, 0, -8),
            nameLabel.Size(Width - 20, 56).Pin(.5f, 1, 0, -36),
            countLabel.Pin(.5f, 0, 0, 30));
        window.With(reel.Pin(.5f, .5f)).Fill(new Edges(10, 10, 10, 10));
        reelContainer.With(reelHighlight.Size(120, 120).Pin(.5f, .5f), window);
        return Layers(container.On(BrightPlate()).Fill(), reelContainer.On(Well(26)).Fill()).Size(Width, 248);
    }

    /// <summary>
    /// A new tile starts empty, with both containers hidden and IsValid false.
    /// </summary>
    protected override void Created() => Clear();
    /// <summary>
    /// Paired with Disabled, so switching the tile off and on doesn't leave two handlers that would
    /// play the sound twice.
    /// </summary>
    protected override void Enabled() => reel.OnSpinReady += OnSpinReady;
    protected override void Disabled() => reel.OnSpinReady -= OnSpinReady;

    void Show(ItemData[] rewards)
    {
        var first = rewards[0];
        // Picture, name and colour come from the first item but the count from all of them, so the
        // items should be of one kind.
        int count = rewards.Sum(reward => reward.count);
        bool isCurrency = first.type == RewardTypeEnum.Currency;
        if (isCurrency) audioController.PlayCurrency(first.currencyItem);
        nameLabel.Value = localizationService.LocalizedOrKey(NameOf(first));
        // The arm for a match bonus has to stand before the general one for currency, which would
        // otherwise cover it.
        artImage.Sprite = PrizePicture.Of(rewardsController.GetDefaultIconByRewards(first, first.type switch
        {
            RewardTypeEnum.Currency when first.sourceType == RewardSourceEnum.MatchBonus => RewardIconTypeEnum.Mini,
            RewardTypeEnum.Currency => RewardIconTypeEnum.NoBackground,
            RewardTypeEnum.CardExp => RewardIconTypeEnum.Mini,
            _ => RewardIconTypeEnum.Default,
        }));
        // A count of 5 reads "5" for currency, "x5" for card copies and nothing for a chest.
        countLabel.Value = isCurrency ? $"{count}" : IsCounted(first.type) ? $"x{count}" : "";
        countLabel.Color = isCurrency ? Helper.GetCurrencyColor(first.currencyItem) : Colors.Cream;
        highlight.Object.Active = first.type is RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock or RewardTypeEnum.Chest
            or RewardTypeEnum.PlayerExp;
        highlight.SetColor(first);
    }

    /// <summary>
    /// The source is tested before the type, so a match bonus keeps its bonus name even if it
    /// consists of card copies.
    /// </summary>
    string NameOf(ItemData reward) => reward switch
    {
        { sourceType: RewardSourceEnum.MatchBonus } => "reward_win_bonus",
        { type: RewardTypeEnum.CardExp } => "chest_content_popup_cards_count", // One tile may stand for copies of several.
        _ => rewardsController.GetDefaultNameKeyByRewards([reward]),
    };

    /// <summary>Whether the tile shows a number: of other things nobody wins more than one.</summary>
    static bool IsCounted(RewardTypeEnum type) => type is RewardTypeEnum.CardExp or RewardTypeEnum.PlayerExp or RewardTypeEnum.RandomCardExp;

    /// <summary>Ends when the reel has stopped: on a token, or on coins.</summary>
    async Task StartReel(ItemData[] rewards, CancellationToken token)
    {
        int count = rewards.Sum(reward => reward.count);
        int softAmount = slotsService.GetMiniRewardSoftFakeValue();
        int tokenAmount = slotsService.GetMiniRewardTokenFakeValue();
        // Only the first item decides, and an empty list counts as no win.
        bool isWin = rewards.FirstOrDefault()?.currencyItem == CurrencyTypeEnum.CasinoToken;
        Sprite soft = PictureOf(CurrencyTypeEnum.Soft, softAmount), casinoToken = PictureOf(CurrencyTypeEnum.CasinoToken, tokenAmount);
        // The real count goes on the symbol that the reel will stop at, and the others carry the
        // fake amounts. With 3 tokens won, "win" shows 3 and the coins show softAmount; with 50
        // coins, "soft1" shows 50 and the tokens show tokenAmount.
        reel.SetSymbols(new Dictionary<string, (Sprite, int)>
        {
            ["soft2"] = (soft, softAmount),
            ["soft3"] = (soft, softAmount),
            ["fake_win1"] = (casinoToken, tokenAmount),
            ["fake_win2"] = (casinoToken, tokenAmount),
            [consolation] = (soft, isWin ? softAmount : count),
            [win] = (casinoToken, isWin ? count : tokenAmount),
        });
        // Hidden during the spin so that it doesn't give the result away; OnSpinReady shows it
        // after a win.
        reelHighlight.Object.Active = false;
        reelHighlight.SetColor(CurrencyTypeEnum.CasinoToken);
        // Set before the wait, so the tile already counts as filled while the reel is turning.
        IsValid = true;
        lastReelWinState = isWin;

        // A caller still waiting for an earlier spin is released with a cancellation, because its
        // source is about to be replaced.
        spin?.TrySetCanceled();
        spin = new();
        var stopped = spin;
        reel.StartSpin();
        // The target is given right after the start, and a win gets the longer spin.
        reel.StopSpin(isWin ? win : consolation, isLongSpin: isWin);
        // Repeats the turning sound at the reel's own interval until OnSpinReady kills the
        // sequence.
        turning = new Sequence(Object).Append(() => audioController.PlaySound(AudioConstant.reelTurn)).Pause(Reel.TurnSoundTime).Repeat(Rounds.Restart);
        // Cancelling the token ends this wait only; the source itself stays open for OnSpinReady.
        await stopped.Task.WaitAsync(token);
    }

    void OnSpinReady(Reel _)
    {
        turning?.Kill();
        audioController.PlaySound(lastReelWinState ? AudioConstant.smallWin : AudioConstant.reelStop);
        reelHighlight.Object.Active = lastReelWinState;
        // The Try form does nothing if the source has already been completed or cancelled, where
        // SetResult would throw.
        spin?.TrySetResult();
    }

    /// <summary>
    /// The item is made only to ask for an icon and is given to nobody; the amount goes along so
    /// that the choice of picture can depend on it.
    /// </summary>
    Sprite PictureOf(CurrencyTypeEnum currency, int amount) =>
        Assetry.LoadSprite(rewardsController.GetDefaultIconByRewards(new ItemData(currency, amount), RewardIconTypeEnum.Mini)!);
}
