/*
 * Shows the pause menu in two steps: the goals, camps and lifetime of the match, then a question
 * before leaving. OnShow fills in times and goals and returns to the first step, while the
 * presenter supplies the camps through ApplyCards and ApplyForts. ShowStep switches between the
 * steps, and the keys for escape and enter follow whichever is active. Only the buttons to resume
 * and to end the match raise events; the other two just change the step.
 */
using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Pve.Battle;
using Halden.Pve.Goals;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Pause;

/// <summary>The goals of the running match and its camps; a second step asks before the player leaves.</summary>
[Template("pause")]
public sealed class GamePauseView : BaseView
{
    /// <summary>
    /// The card views are made once, so ApplyCards can show no more camps than this and hides those
    /// beyond the region's MaxCamps.
    /// </summary>
    const int slots = 8;
    /// <summary>
    /// Compared in seconds as 30 * 60 = 1800: a lifetime of 1800 gets the warning colour, 1801 does
    /// not.
    /// </summary>
    const float littleTimeLeftInMinutes = 30;

    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly SurvivalGamePresenter survivalGamePresenter = null!;

    readonly Stack firstStepContainer = Column(28), secondStepContainer = Column(36);
    readonly SurvivalBaseResultView survivalResultView = new();
    readonly PauseCardView[] cardViews = [.. Enumerable.Range(0, slots).Select(_ => new PauseCardView())];
    readonly Text timerLabel = Label("", 36);
    readonly KitButton resumeGameButton = new(Tone.Yellow, "survival_pause_resume", 52);
    readonly KitButton freezeGameButton = new(Tone.Slate, "survival_pause_leave");
    readonly KitButton endGameButton = new(Tone.Red, "survival_pause_leave");
    readonly KitButton backToPauseButton = new(Tone.Slate, "general_btn_back");
    readonly PopupAnimation popupAnimation = new() { scaleSpeed = .55f };

    public event Action? onResumeGame, onLeaveGame;

    /// <summary>
    /// Escape steps back: from the question to the first step, and from there into the match. Enter
    /// confirms the step that is shown, so in the question it leaves the match.
    /// </summary>
    public override Button? EscapeButton => firstStepContainer.Object.Active ? resumeGameButton : backToPauseButton;
    public override Button? EnterButton => firstStepContainer.Object.Active ? resumeGameButton : endGameButton;

    PveRegionModel Region => pveService.GetRegion(gameService.CurrentGame!.RegionId)!;

    /// <param name="models">By place; null where the camp still stands.</param>
    public void ApplyCards(PveRegionModel region, PauseCardModel?[] models)
    {
        foreach (var (i, view) in cardViews.Index())
        {
            bool isAvailable = i < region.MaxCamps;
            // A place past the end of models, a null model and a card that cardService does not
            // find are treated alike: the place is cleared but stays visible.
            if (isAvailable && models.ElementAtOrDefault(i) is { } model && cardService.GetCardSync(model.CardId) is { } card)
                view.ApplyCard(card, model.IsOpened, model.IsNew);
            else view.ClearCard(isAvailable);
            view.Object.Active = isAvailable;
        }
    }

    public void ApplyForts(int defeatedCount)
    {
        // The mark for done depends on the region's record, whereas the count also includes camps
        // of the saved match and of this session.
        if (Region.DefeatedCamps.Count >= Region.MaxCamps) survivalResultView.SetDefeatedCampsDone();
        survivalResultView.SetDefeatedCamps(defeatedCount, Region.MaxCamps);
    }

    public override void OnShow()
    {
        var region = Region;
        // A resumed match has a lifetime that is already running out, so what is left of it is
        // shown. A match not saved before gets the region's full MatchSaveTime.
        float kept = gameService.CurrentGame!.IsSavedMatch ? pveService.GetExistsMatchTimeLeft() : region.MatchSaveTime;
        timerLabel.Value = Helper.GetTimeLocalizedFormat(kept, localizationService);
        timerLabel.Color = kept <= littleTimeLeftInMinutes * 60 ? Colors.Short : Colors.Cream;

        survivalResultView.SetLevelName(region.Number);
        if (region.IsCompleted) survivalResultView.SetSurviveDone();
        // The time survived is that of the running match, not the region's best. A game time below
        // zero is shown as 0.
        survivalResultView.SetSurviveTimer(
            Math.Max(0, gameController.GetGameTime(noStartDelay: true)), gameController.GetRoundTime(noStartDelay: true));
        if (region.Explored >= 1) survivalResultView.SetExploreDone();
        survivalResultView.SetExploreProgress(mapController.GetExploredArea());
        survivalResultView.SetLabelMode(SurvivalBaseResultView.LabelModeEnum.All);
        // The menu may have been closed from the question, so the first step is set anew at each
        // showing.
        ShowStep(isConfirmation: false);
    }

    protected override Component Build()
    {
        var lifetime = Row(14, Icon("timer", 44), Small("survival_pause_kept", Colors.Sentence, 30), timerLabel)
            .On(Well()).Height(76);
        firstStepContainer.With(
            survivalResultView,
            Header(Heading("survival_pause_cards", 36)),
            Row(14, cardViews),
            lifetime,
            Row(28, freezeGameButton.Grow(), resumeGameButton.Grow(1.8f)).Height(124));
        secondStepContainer.With(
            Titled(Heading("survival_pause_leave_title")),
            Sentence("survival_pause_confirm"),
            Row(28, backToPauseButton.Grow(), endGameButton.Grow()).Height(124));
        // Both steps lie centred over the same dark layer; they do not overlap because ShowStep
        // keeps just one of them active.
        return Layers(new Image(Dark()).Fill(), OnPlate(firstStepContainer, 960), OnPlate(secondStepContainer, 920));
    }

    protected override void Created()
    {
        resumeGameButton.Clicked += () => onResumeGame?.Invoke();
        endGameButton.Clicked += () => onLeaveGame?.Invoke();
        // This button has the same text as endGameButton but only opens the question; the match is
        // left from there.
        freezeGameButton.Clicked += () => ShowStep(isConfirmation: true);
        backToPauseButton.Clicked += () => ShowStep(isConfirmation: false);
    }

    static Stack OnPlate(Stack step, float width) => step.Pad(36, 40, 36, 36).On(Plate(1, 36)).Width(width).Pin(.5f, .5f);

    void ShowStep(bool isConfirmation)
    {
        firstStepContainer.Object.Active = !isConfirmation;
        secondStepContainer.Object.Active = isConfirmation;
        survivalGamePresenter.SetTopBarVisible(!isConfirmation);
        // The match is held while this menu is open, so the animation ignores the time scale and
        // plays even if game time stands still.
        if (isConfirmation) popupAnimation.Animate(secondStepContainer.Object, ignoreTimeScale: true);
    }
}
