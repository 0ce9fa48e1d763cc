/*
 * Plays the results as one chain of steps. ApplyResult resets all parts, fades in the background
 * and the win or lose picture, then RevealGoals runs the three goal lines with their reward
 * windows. The confirm button leads to OnResultsConfirmClick, which counts the bonus time into
 * coins or leaves at once. Two fields tie this together: currentResults, which the later steps
 * read, and currentSkipSequence, the animation that Click may finish early.
 */
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Match.Results;
using Halden.Pve.Goals;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Results;

/// <summary>
/// Tells the outcome, then goal after goal with its rewards, then what the time has earned. A tap cuts a count short.
/// </summary>
[Template("leave_survival_game")]
public sealed class GameSurvivalResultsView : GameOverView, IClickable
{
    const float introTime = .5f, winLoseAnimationTime = 2, fadeTime = .3f, bonusDelay = 1, bonusCountTime = 1.5f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly GameSurvivalResultsRewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PveService pveService = null!;

    readonly Stack backgroundImage = Layers(), winImage = Layers();
    readonly Stack loseImage = Layers(), resultsContainer = Layers(), bonusTimeContainer = Layers();
    readonly Text levelLabel = Title("", 84), regionLabel = Small("", Colors.Sentence, 40);
    readonly Text bonusTimeTimeLabel = Label("", 64), bonusTimeRewardLabel = Label("", 64, Colors.Soft);
    readonly ResultLine survive = new("timer", "");
    readonly ResultLine explore = new("explore", "survival_task_explore"), camps = new("camp", "survival_task_camps");
    readonly KitButton resultsConfirmButton = new(Tone.Yellow, "general_btn_continue", 68) { Glows = true, Cut = 32 };
    readonly Sparks winSparks = new(80);
    readonly ButtonAnimation buttonAnimation = new();

    PveResultsModel currentResults = null!;
    /// <summary>
    /// Holds the running count of a goal or of the bonus. The fades in ApplyResult are not stored
    /// here, so a tap does not shorten them.
    /// </summary>
    Tween? currentSkipSequence;

    public override Button? EscapeButton => EnterButton;
    /// <summary>
    /// Both buttons lie in the same place, and the keys follow the one in use: confirm while it is
    /// enabled, leave after that.
    /// </summary>
    public override Button? EnterButton => resultsConfirmButton.IsEnabled ? resultsConfirmButton : leaveGameButton;

    /// <summary>
    /// The inherited arguments carry no goals or rewards, so this way in is closed.
    /// </summary>
    public override Task ApplyGameResult(GameResultEnum result, int playerNexusState, int enemyNexusState, CancellationToken token) =>
        throw new InvalidOperationException("Use ApplyResult(model, ...)");

    public async Task ApplyResult(PveResultsModel results, CancellationToken token)
    {
        token = this.GetTokenWithDestroy(token);
        currentResults = results;
        // currentResults has to be set by now, because the reset ends in ShowBonus, which reads
        // it.
        ResetView(results);
        await FadeIn(backgroundImage, introTime).ToFrameTask(token);
        // A result other than win or lose has no picture; the outcome steps below are then
        // skipped.
        var outcome = results.Result switch { GameResultEnum.Win => winImage, GameResultEnum.Lose => loseImage, _ => null };
        if (outcome == winImage) winSparks.Play();
        if (outcome != null) await FadeIn(outcome, winLoseAnimationTime).ToFrameTask(token);
        // Not awaited: the picture fades out while the next part fades in, both in .3 seconds, and
        // is switched off below once that is over.
        outcome?.Object.Get<Group>()!.FadeTo(0, fadeTime);
        if (results is { HasRewards: false, HasBonusTimeReward: false })
        {
            TriggerLeaveGame();
            return;
        }
        await FadeIn(results.HasRewards ? resultsContainer : bonusTimeContainer, fadeTime).ToFrameTask(token);
        outcome?.Object.Active = false;
        // Without open goals there is nothing to confirm, so the step behind the button is run
        // directly. A bonus must exist here, as the case without one has left above.
        if (results.HasRewards) await RevealGoals(results, token);
        else OnResultsConfirmClick();
    }

    public void Click(Pointer pointer)
    {
        if (currentSkipSequence is not { IsRunning: true } skipped) return;
        EngineConsole.Log("Skip animation...");
        // Cleared before Complete, so that a sequence which is stored as a result of it is not
        // lost.
        currentSkipSequence = null;
        skipped.Complete();
    }

    protected override Component Build()
    {
        var title = Column(8, levelLabel, regionLabel).Pin(.5f, 1, 0, -300);
        backgroundImage.With(Dusk(Hue.Survival), Layers(title).OnStage());
        winImage.With(
            Shine(900).Pin(.5f, .5f), Castle(), winSparks.Size(500, 300).Pin(.5f, .5f),
            Display("survival_result_win").Pin(.5f, .5f, 0, -250));
        var ruin = Castle();
        ruin.Filter = Group.Grey;
        loseImage.With(Shine(900, Colors.Line).Pin(.5f, .5f), ruin, DullDisplay("survival_result_lose").Pin(.5f, .5f, 0, -250));

        resultsContainer.With(
            Column(28, survive, explore, camps).Pad(32, 44, 32, 32).On(Plate(.9f, 36)).Width(1000).Pin(.5f, .5f, 0, 210),
            resultsConfirmButton.Size(700, 172).Pin(.5f, 0, 0, 184));
        var count = Row(24, Amount("timer", bonusTimeTimeLabel), Icon("forward", 56), Amount("soft", bonusTimeRewardLabel));
        bonusTimeContainer.With(
            Column(44, Titled(Heading("survival_bonus_time")), count).Pad(36, 44, 36, 44)
                .On(Plate(.9f, 36)).Width(1000).Pin(.5f, .5f, 0, 210));
        // Placed beside the goals and the bonus and not inside either, so the small icons stay in
        // view when one gives way to the other.
        var earned = Column(24, miniRewardsLabel, Layers(miniRewardsContainer.Pin(.5f, .5f)).Height(248))
            .Width(952).Pin(.5f, .5f, 0, -330);

        var stage = Layers(
            winImage.Fill(), loseImage.Fill(), resultsContainer.Fill(), bonusTimeContainer.Fill(), earned,
            leaveGameButton.Size(700, 172).Pin(.5f, 0, 0, 184));
        return Layers(backgroundImage.Fill(), stage.OnStage()).On(null);
    }

    protected override void Created() => resultsConfirmButton.Clicked += OnResultsConfirmClick;

    static Image Castle() => Illustration("art/nexus", 560).Pin(.5f, .5f, 0, 110);
    static Stack Amount(string icon, Text label) => Row(16, Icon(icon, 84), label).On(Well(20)).Height(160).Grow();

    /// <summary>Nothing on it can be tapped before it is wholly there.</summary>
    static Tween FadeIn(Component part, float seconds)
    {
        // ApplyResult counts on this Group being there when it fades the picture out again.
        var group = part.Object.GetOrAddComponent<Group>();
        group.Alpha = 0;
        group.IsInteractable = false;
        part.Object.Active = true;
        return group.FadeTo(1, seconds).Then(() => group.IsInteractable = true);
    }

    string FormatTime(float seconds) => Helper.GetTimeLocalizedFormat(seconds, localizationService);

    void ResetView(PveResultsModel results)
    {
        levelLabel.Value = localizationService.Localize("survival_level_title", pveService.GetRegion(results.RegionId)?.Number);
        regionLabel.Value = localizationService.LocalizedOrKey($"region_{results.RegionId}");
        // The buttons are among them: confirming or leaving has to wait till the animations bring
        // them in.
        Component[] hidden = [winImage, loseImage, resultsContainer, bonusTimeContainer, resultsConfirmButton, leaveGameButton];
        foreach (var part in hidden) part.Object.Active = false;
        ResetRewardIcons();

        string done = localizationService.LocalizedOrKey("survival_goal_done");
        // A line starts as done only if the goal is reached and pays nothing now. With 600 of 600
        // seconds and no reward it reads done; with a reward it starts from zero, so that the
        // count can lead up to it.
        bool survived = results.BestSurviveTime >= results.MaxMatchTime && results.SurviveRewards.Length == 0;
        bool explored = results.BestExploreProgress >= 1 && results.ExploreRewards.Length == 0;
        bool defeated = results.CampsCount >= results.MaxCampsCount && results.CampRewards.Length == 0;
        survive.Description = localizationService.Localize("survival_main_task_1", FormatTime(results.MaxMatchTime));
        survive.Reset(survived, survived ? done : FormatTime(0));
        explore.Reset(explored, explored ? done : SurvivalBaseResultView.FormatShare(0));
        // The camp count goes on from the one before the match, so the line starts at 2/5 for two
        // of five, and not from zero.
        camps.Reset(defeated, defeated ? done : $"{results.PreviousCampCount}/{results.MaxCampsCount}");
        ShowBonus(0);
    }

    async Task RevealGoals(PveResultsModel results, CancellationToken token)
    {
        var time = new ResultLine.Record(
            results.PreviousSurviveTime, results.CurrentSurviveTime, results.BestSurviveTime, results.MaxMatchTime);
        var share = new ResultLine.Record(
            results.PreviousExploreProgress, results.CurrentExploreProgress, results.BestExploreProgress, 1);
        try
        {
            // Each goal ends before the next begins: first its count, then its rewards, and
            // AddQuestMiniReward returns only when the player has seen them.
            await Play(survive.RevealRecord(time, FormatTime, results.SurviveRewards.Length > 0), token);
            await AddQuestMiniReward(results.SurviveRewards, token);
            await Play(
                explore.RevealRecord(share, SurvivalBaseResultView.FormatShare, results.ExploreRewards.Length > 0), token);
            await AddQuestMiniReward(results.ExploreRewards, token);
            bool hasCards = results.CampRewards.Length > 0;
            await Play(camps.RevealCount(results.PreviousCampCount, results.CampsCount, results.MaxCampsCount, hasCards), token);
            await AddQuestMiniReward(results.CampRewards, token);
        }
        finally
        {
            // Whatever went wrong, the player must get away from here.
            rewardsPresenter.CloseWindow();
            // A cancelled token ends up here as well, when the view and its button may already be
            // destroyed.
            if (!Object.IsDestroyed) buttonAnimation.Animate(resultsConfirmButton.Object, ignoreTimeScale: false);
        }
    }

    Task Play(Tween sequence, CancellationToken token)
    {
        currentSkipSequence = sequence;
        return sequence.ToFrameTask(token);
    }

    /// <summary>A small icon shows one amount, so coins and gems of one goal get one each.</summary>
    async Task AddQuestMiniReward(ItemData[] items, CancellationToken token)
    {
        if (items.Length == 0) return;
        await rewardsPresenter.LoadOrShowWindow(title: "", chestId: null, items, token);
        // Hidden and not closed, because the next goal may show it again; RevealGoals closes it at
        // the end.
        rewardsPresenter.HideWindow();
        foreach (var kind in items.GroupBy(item => (item.type, item.currencyItem)))
            await AddMiniRewardIcon([.. kind], isReel: false, token);
    }

    void OnResultsConfirmClick()
    {
        resultsContainer.Object.Active = false;
        if (!currentResults.HasBonusTimeReward)
        {
            TriggerLeaveGame();
            return;
        }
        bonusTimeContainer.Object.Active = true;
        // Not awaited, as nothing follows it here: the leave button at its end takes over. It
        // pauses for 1 second and counts for 1.5, and Click can finish it early.
        currentSkipSequence = new Sequence(Object)
            .Pause(bonusDelay)
            .Append(() => audioController.PlayCurrency(CurrencyTypeEnum.Soft))
            .Append(new Tween(Object, bonusCountTime, () => ShowBonus))
            .Append(() => buttonAnimation.Animate(leaveGameButton.Object, ignoreTimeScale: false));
    }

    /// <param name="part">How much of the time has been turned into coins.</param>
    void ShowBonus(float part)
    {
        // Time falls as coins rise: with 120 seconds for 40 coins, a part of .25 shows 90 seconds
        // and 10 coins. ResetView calls this also when there is no bonus, hence the fallback to 0
        // coins.
        bonusTimeTimeLabel.Value = FormatTime(currentResults.BonusTime * (1 - part));
        bonusTimeRewardLabel.Value = $"{(currentResults.BonusTimeReward?.count ?? 0) * part:0}";
    }
}
