/*
 * Runs the trophy road window: opening it, putting it aside, claiming steps and showing what they
 * bring. The first opening loads the view, later ones take it back from the stash, and OnShow
 * subscribes to the events and applies the leagues. A take button's event leads to ClaimReward,
 * while the arrival of rewards leads to the reward window and then to the celebration. These two
 * paths share lastClaimPosition and claimedStep, which the claim sets and the rewards use.
 */
using System.Numerics;
using Engine;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Services.Audio;
using Halden.Ui;
using Halden.Ui.Hint;

namespace Halden.Progression.TrophyRoad;

/// <summary>The whole trophy road. It is long to build, so closing only puts it aside.</summary>
public sealed class PvpRoadPresenter : BasePresenter<PvpRoadView>, IDefaultBindGlobal
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly TrophyRoadService trophyRoadService = null!;
    [ZInject] readonly UserController userController = null!;
    Vector2 lastClaimPosition;
    /// <summary>
    /// The step to celebrate once its rewards have been shown. A refusal, hiding the road and the
    /// celebration itself all reset it to null.
    /// </summary>
    PvpRoadLeagueRewardView? claimedStep;

    public override UILayerEnum Layer => UILayerEnum.Main;
    public override UIFlags Flags => UIFlags.StashPrevious;
    protected override string Key => settings.pvpRoad;

    public override Task<bool> LoadWindow(CancellationToken token)
    {
        // Only the first call loads. After that a road on screen answers false, and one put aside
        // is taken from the stash and answers true.
        if (view == null) return base.LoadWindow(token);
        if (IsShown) return Task.FromResult(false);
        guiController.UnStashPresenter(this, showWindow: false);
        return Task.FromResult(true);
    }

    public override void CloseWindow()
    {
        // The base method is not called, so the view and its steps are kept for the next opening.
        if (IsShown) guiController.StashPresenter(this);
    }

    /// <summary>The step shows as taken at once, and gets its button back if the server refuses.</summary>
    public async Task ClaimReward(PvpRoadLeagueRewardView rewardView, string leagueId, string stepId, CancellationToken token)
    {
        // Turns away a second click too: SetTaken(true) below runs before the first await, so the
        // step no longer counts as unclaimed.
        if (!rewardView.HasUnclaimedReward()) return;
        // Held in a local so that the finally block switches off the throbber on the same road
        // that got it, whatever happens to the field during the wait.
        var road = view!;
        road.SetThrobber(true);
        try
        {
            lastClaimPosition = rewardView.GetClaimPosition();
            // Stored before the request, because the rewards can arrive while its answer is still
            // awaited.
            claimedStep = rewardView;
            rewardView.SetTaken(true);
            bool isGranted = await trophyRoadService.ClaimReward(leagueId, stepId, token);
            rewardView.SetTaken(isGranted); // When the road was opened anew meanwhile, the step has got its button back.
            if (isGranted) return;
            claimedStep = null;
            hintPresenter.Say("trophyroad_claim_failed", HintTypeEnum.Bad);
        }
        finally
        {
            // Runs after a refusal, an error or a cancellation as well, so the throbber does not
            // stay on.
            road.SetThrobber(false);
        }
    }

    /// <summary>Below another window the rewards stay in their queue.</summary>
    public async Task ShowRewards(CancellationToken token)
    {
        if (guiController.HasOverlay(this)) return;
        await rewardsPresenter.ShowQueued(lastClaimPosition, token);
        CelebrateClaim();
    }

    protected override void OnShow()
    {
        eventDispatcher.Subscribe<OnRewardsReceived>(OnRewardsReceived);
        eventDispatcher.Subscribe<OnTrophyRoadClaimReward>(OnTrophyRoadClaimReward);
        const InGameEventTypeEnum season = InGameEventTypeEnum.TopLeague;
        var state = inGameEventsController.GetEventState(season);
        float change = inGameEventsController.GetNextChangeRealTime(season);
        view!.ApplyLeagues(userController.Rating, userController.MaxRating, state, change, trophyRoadService.GetSteps(), GetDisposeToken()).Forget();
    }

    protected override void OnHide()
    {
        // Each subscription in OnShow needs its counterpart here, or the next showing would add a
        // second handler and handle each event twice.
        eventDispatcher.Unsubscribe<OnRewardsReceived>(OnRewardsReceived);
        eventDispatcher.Unsubscribe<OnTrophyRoadClaimReward>(OnTrophyRoadClaimReward);
        claimedStep = null;
    }

    /// <summary>A road that is put aside ends too: the restart may bring other steps.</summary>
    protected override void OnRestart()
    {
        // Calls the base method on purpose: the override in this class would only stash the road,
        // and do nothing for one that is already put aside.
        if (!IsClosing) base.CloseWindow();
    }

    void OnRewardsReceived() => ShowRewards(GetDisposeToken()).Forget();

    void OnTrophyRoadClaimReward(OnTrophyRoadClaimReward ev) => ClaimReward(ev.View, ev.LeagueId, ev.StepId, GetDisposeToken()).Forget();

    /// <summary>Only after the reward window, which would hide it.</summary>
    void CelebrateClaim()
    {
        // Rewards can arrive without a claim made here, and then there is no step to celebrate.
        if (claimedStep == null) return;
        audioController.PlaySound(AudioConstant.smallWin);
        claimedStep.Celebrate();
        claimedStep = null;
    }
}
