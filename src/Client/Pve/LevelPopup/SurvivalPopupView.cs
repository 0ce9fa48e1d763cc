/*
 * Draws a survival region's goals, reward and deck, with the match buttons that fit its state.
 * ApplyLevel takes that state from the presenter, keeps it in three flags and a moment, and sets
 * the buttons, the deck and the times from them. From then on Tick compares the moment with the
 * clock; once it is reached, the flag concerned is lowered and the buttons are set again. Clicks
 * leave through onStart and onCardClick, or end in a hint.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Profile;
using Halden.Data.Settings;
using Halden.Pve.AdPopup;
using Halden.Pve.Goals;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.LevelPopup;

[Template("survival_popup")]
public sealed class SurvivalPopupView : Popup, ITickable
{
    const float popScale = 1.2f, popTime = .125f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly UserController userController = null!;

    readonly SurvivalBaseResultView survivalResultView = new();
    readonly SurvivalPopupActiveDeckView activeDeckView = new();
    readonly Text regionLabel = Label("", 36), matchInProgressTimeLabel = Label(Tone.Yellow, "", 34);
    readonly Text openingTimeLabel = Label(Tone.Slate, "", 42);
    readonly Text[] rewardAmountLabels = [Label("", 38, Colors.Soft), Label("", 38, Colors.Quiet)];
    readonly Stack rewardAvailableContainer = Row(10), rewardTakenContainer = Row(10);
    readonly SurvivalAdPopupButton openingAdButtonContainer = new();
    readonly KitButton closeButton = Close(), startMatchButton = new(Tone.Yellow, "survival_btn_start", 60);
    readonly KitButton alreadyMatchButton = new(Tone.Slate, Icon("lock", 50), Label(Tone.Slate, "survival_in_progress", 42));
    readonly KitButton continueMatchButton, openingButton;

    /// <summary>
    /// UpdateButtons reads these flags, so a change to one of them shows only after it has run
    /// again.
    /// </summary>
    bool currentAlreadyMatch, currentMatchInProgress, currentIsOpening;
    /// <summary>
    /// One moment serves two countdowns: the expiry of the saved match if there is one, else the
    /// opening of the region. Tick tests the flags in the same order.
    /// </summary>
    double currentMatchResetOrOpeningTime;

    public SurvivalPopupView()
    {
        // These buttons are made here because they contain labels held in other fields, which a
        // field initializer may not refer to.
        var expiry = Row(6, Icon("timer", 36, 0, Tone.Yellow.Label), matchInProgressTimeLabel).Pad(20, 0, 0, 0);
        continueMatchButton = new(Tone.Yellow, Label(Tone.Yellow, "survival_btn_continue", 60), expiry);
        openingButton = new(Tone.Slate, Icon("timer", 50), openingTimeLabel);
    }

    public event Action? onStart;
    public event Action<RectTransform, ICard?>? onCardClick;

    public override Button? EscapeButton => closeButton;
    public override Button? EnterButton => currentMatchInProgress ? continueMatchButton : startMatchButton;
    protected override float Width => 1000;

    /// <summary>
    /// Seconds until the stored moment, never below zero: 1090 at clock 1000 gives 90, at 1100
    /// gives 0. The subtraction comes before the cast to float, so the difference does not suffer
    /// from the size of the two moments.
    /// </summary>
    float TimeLeft => (float)Math.Max(0, currentMatchResetOrOpeningTime - clock.Real);

    /// <param name="alreadyMatch">Another region has a saved match.</param>
    /// <param name="matchInProgress">This one has.</param>
    /// <param name="openingOrResetCurrentMatchRealTime">When that match expires, else when the region opens.</param>
    public void ApplyLevel(
        PveRegionModel model, bool isOpening, bool alreadyMatch, bool matchInProgress,
        double openingOrResetCurrentMatchRealTime, int lockedDeckIndex)
    {
        ApplyReward(model);
        ApplyGoals(model);
        currentIsOpening = isOpening;
        currentAlreadyMatch = alreadyMatch;
        currentMatchInProgress = matchInProgress;
        currentMatchResetOrOpeningTime = openingOrResetCurrentMatchRealTime;
        UpdateButtons();
        // A saved match, here or in another region, fixes the deck that is shown; null gives the
        // choice back to the player.
        activeDeckView.SetDeck(matchInProgress || alreadyMatch ? GetLockedDeck(lockedDeckIndex) : null);
        // Fills the countdown now instead of at the next tick, and handles a moment that has
        // already passed.
        Tick();
    }

    /// <summary>The view is made anew for each opening, so there is nothing to clear.</summary>
    public void ClearLevel() { }

    public void Tick()
    {
        if (currentMatchInProgress) UpdateResetCurrentMatchTime();
        else if (currentIsOpening) UpdateOpeningTime();
    }

    protected override Component Content()
    {
        rewardAvailableContainer.With(Small("survival_reward", Colors.Sentence, 28), Icon("soft", 52), rewardAmountLabels[0]);
        rewardTakenContainer.With(
            Icon("check", 34, 0, Colors.Growth), Label("survival_reward_taken", 30, Colors.Growth),
            Icon("soft", 52), rewardAmountLabels[1]);
        regionLabel.Align = 0;
        var reward = Row(12, regionLabel.Grow(), rewardAvailableContainer, rewardTakenContainer)
            .Pad(26, 0, 26, 0).On(Well()).Height(88);
        var actions = Row(24, openingButton.Grow(), alreadyMatchButton.Grow(), startMatchButton.Grow(), continueMatchButton.Grow());
        return Column(24, survivalResultView, reward, activeDeckView, openingAdButtonContainer, actions.Height(140), closeButton);
    }

    protected override void Created()
    {
        closeButton.Object.Add(new CloseViewButton());
        startMatchButton.Clicked += OnStartClick;
        continueMatchButton.Clicked += OnContinueClick;
        alreadyMatchButton.Clicked += OnAlreadyClick;
        openingButton.Clicked += OnOpeningClick;
        // The lambda looks up onCardClick at the time of the click, so handlers that the presenter
        // adds later, in OnShow, are reached too.
        activeDeckView.onCardClick += (rect, card) => onCardClick?.Invoke(rect, card);
    }

    void ApplyReward(PveRegionModel model)
    {
        // Rewards of other kinds are left out: soft items of 100 and 50 beside a card give 150,
        // and no soft item gives 0. Both labels get the sum, as IsCompleted decides which of their
        // rows is seen.
        int soft = model.SurviveRewards
            .Where(item => item is { type: RewardTypeEnum.Currency, currencyItem: CurrencyTypeEnum.Soft })
            .Sum(item => item.count);
        foreach (var label in rewardAmountLabels) label.Value = GuiHelpers.ToNumberString(soft);
        regionLabel.Value = localizationService.LocalizedOrKey($"region_{model.RegionId}");
        rewardAvailableContainer.Object.Active = !model.IsCompleted;
        rewardTakenContainer.Object.Active = model.IsCompleted;
    }

    /// <summary>
    /// The figures come from the region's record. A goal is marked as done at its limit: an
    /// explored share of 1, or as many fallen camps as MaxCamps, such as 3 of 3.
    /// </summary>
    void ApplyGoals(PveRegionModel model)
    {
        survivalResultView.SetLevelName(model.Number);
        survivalResultView.SetLabelMode(SurvivalBaseResultView.LabelModeEnum.OnlyLevel);
        survivalResultView.SetSurviveTimer(
            model.BestTime, serverSettingsService.GetMatchDurationTime(GameModeEnum.PvE, model.RegionId));
        survivalResultView.SetExploreProgress(model.Explored);
        survivalResultView.SetDefeatedCamps(model.DefeatedCamps.Count, model.MaxCamps);
        if (model.IsCompleted) survivalResultView.SetSurviveDone();
        if (model.Explored >= 1) survivalResultView.SetExploreDone();
        if (model.DefeatedCamps.Count >= model.MaxCamps) survivalResultView.SetDefeatedCampsDone();
    }

    /// <summary>The deck with which the saved match was begun.</summary>
    DeckModel GetLockedDeck(int index)
    {
        string name = pveService.GetSavedMatchDeckName();
        if (name == "") name = localizationService.LocalizedOrKey("deck_default_name");
        // Put together from the place given by the caller, the name kept with the saved match and
        // the cards of LastDeckPvE. It can therefore differ from the active deck.
        return new(index.ToString(CultureInfo.InvariantCulture), name, userController.LastDeckPvE);
    }

    void UpdateButtons()
    {
        alreadyMatchButton.Object.Active = currentAlreadyMatch;
        openingButton.Object.Active = currentIsOpening;
        openingAdButtonContainer.Object.Active = currentIsOpening;
        // While the region is opening, this button stays in the row beside the opening one but is
        // not interactable. A match in another region hides both this button and the one to
        // continue.
        startMatchButton.Object.Active = !currentAlreadyMatch && !currentMatchInProgress;
        startMatchButton.IsInteractable = !currentIsOpening;
        continueMatchButton.Object.Active = currentMatchInProgress && !currentAlreadyMatch;
    }

    void UpdateResetCurrentMatchTime()
    {
        matchInProgressTimeLabel.Value = Helper.GetTimeLocalizedFormat(TimeLeft, localizationService);
        if (TimeLeft > 0) return;
        // The match has expired: with the flag lowered, the start button takes the place of the
        // one to continue, and Tick no longer comes here.
        currentMatchInProgress = false;
        UpdateButtons();
    }

    void UpdateOpeningTime()
    {
        openingTimeLabel.Value = Helper.GetTimeLocalizedFormat(TimeLeft, localizationService);
        if (TimeLeft > 0) return;
        // Lowered before the animation begins, or each further tick would start another sequence.
        // The buttons themselves wait for the callback below, so the opening button is still seen
        // while it grows.
        currentIsOpening = false;
        new Sequence(Object)
            .Append(openingButton.Rect.ScaleTo(popScale, popTime))
            .Append(() =>
            {
                // The swap happens at the peak of the movement. The opening button goes at 1.2
                // times its size and the start button appears at that same size, then shrinks to
                // 1, so the two look like one button that pops. The opening button's scale is put
                // back for its next use.
                audioController.PlaySound(AudioConstant.buttonClick);
                UpdateButtons();
                openingButton.Rect.Scale = Vector2.One;
                startMatchButton.Rect.Scale = new(popScale);
            })
            .Append(startMatchButton.Rect.ScaleTo(1, popTime));
    }

    void OnStartClick() => TryStartOrContinueMatch();
    void OnContinueClick() => TryStartOrContinueMatch();
    void OnAlreadyClick() => hintPresenter.Say("survival_other_level_in_progress", HintTypeEnum.Bad);
    void OnOpeningClick() => hintPresenter.Say("survival_other_level_opening", HintTypeEnum.Neutral);

    void TryStartOrContinueMatch()
    {
        // The active deck is checked only when no match is in progress and the region is not
        // opening. A saved match goes on with the deck it is bound to, whatever the active one
        // holds.
        if (currentMatchInProgress || currentIsOpening || deckService.GetActiveDeck().IsValid()) onStart?.Invoke();
        else hintPresenter.Say("hint_not_full_deck", HintTypeEnum.Bad);
    }
}
