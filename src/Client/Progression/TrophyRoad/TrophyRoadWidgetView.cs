/*
 * Draws the home screen's summary of the trophy road and refreshes it when the user, the language
 * or the top league event changes. The UpdateView without a token cancels the refresh before it
 * and starts the one that does the work. That one picks between three faces: trophies only, a
 * countdown to the season, or a progress bar with the next prize. Tick only moves the countdown
 * on.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Progression.Leagues;
using Halden.Progression.Rating;
using Halden.Scenarios;
using Halden.Services.Localization;
using Halden.Ui.Home;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>
/// The player's league, the progress in it and the next prize.
/// Between the seasons of the top leagues it shows the time until the next season.
/// </summary>
public sealed class TrophyRoadWidgetView : Widget, ITickable
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly TrophyRoadService trophyRoadService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Image icon = Illustration("leagues/paper", 100), rewardIcon = new() { CatchesTaps = false };
    readonly Stack rewardRect = Layers();
    readonly Text leagueLabel = Label("", 34), ratingLabel = Label("", 34), nextSeasonLabel = Small("", Colors.Sentence, 30);
    readonly SeparatedProgressBar separatedProgressBar = new();
    readonly Component availableRewardNotificationContainer = Mark("!", -6, -2);
    CancellationTokenSource? cts;
    double lastUpdateTime;

    /// <summary>A refresh that still waits for a picture is given up.</summary>
    public void UpdateView()
    {
        // Without this, a slow picture from an older refresh could land on top of the newer state.
        cts?.Cancel();
        cts = new();
        UpdateView(cts.Token).Forget();
    }

    public async Task UpdateView(CancellationToken token)
    {
        string leagueId = userController.LeagueId ?? "";
        var league = leagueService.GetLeague(leagueId);
        if (league == null)
        {
            // Before the first profile, and when the server names no league or an unknown one, only the trophies are shown.
            leagueLabel.Value = "";
            Component[] others = [icon, separatedProgressBar, rewardRect, nextSeasonLabel, availableRewardNotificationContainer];
            foreach (var other in others) other.Object.Active = false;
            // Thrown only after the parts are hidden, so the widget is left in order. No league at
            // all is a normal state and returns quietly.
            if (leagueId != "") throw new InvalidDataException($"League not found: {leagueId}");
            return;
        }
        var next = leagueService.GetNextLeague(leagueId);
        var state = inGameEventsController.GetEventState(InGameEventTypeEnum.TopLeague);
        // True when the way up is shut: the season isn't running and the next league is a top
        // league or doesn't exist. A player whose next league is an ordinary one sees the bar in
        // every state.
        bool awaitsSeason = state != InGameEventStateTypeEnum.Active && next is null or { IsTopLeague: true };
        bool hasUnclaimedReward = HasUnclaimedReward(userController.MaxRating, state);

        leagueLabel.Value = localizationService.LocalizedOrKey(league.Name);
        availableRewardNotificationContainer.Object.Active = hasUnclaimedReward;
        nextSeasonLabel.Object.Active = awaitsSeason;
        separatedProgressBar.Object.Active = !awaitsSeason;
        // Hidden until UpdateReward has a picture for it, so that the last prize isn't shown on
        // the new bar.
        rewardRect.Object.Active = false;
        if (awaitsSeason) UpdateNextSeasonTimer();
        else await ShowProgress(leagueId, next, showsPrize: !hasUnclaimedReward, token);
        await LoadIcon(league.Icon, icon, token);
    }

    public void UpdateNextSeasonTimer()
    {
        // Noted here and not in Tick, so that a refresh by UpdateView also starts a new second.
        lastUpdateTime = clock.Unscaled;
        float left = Math.Max(0, inGameEventsController.GetNextStartRealTime(InGameEventTypeEnum.TopLeague) - (float)clock.Real);
        string time = Helper.GetTimeLocalizedFormat(left, localizationService);
        nextSeasonLabel.Value = localizationService.Localize("home_trophyroad_next_season_timer", time);
    }

    /// <summary>Prizes of the top leagues count only while their season runs.</summary>
    public bool HasUnclaimedReward(int maxRating, InGameEventStateTypeEnum state)
    {
        // Looking at the first league with a waiting prize is enough as long as the top leagues
        // stand last on the road: if the first is a top league, no ordinary one waits.
        var road = trophyRoadService.GetSteps().FirstOrDefault(part => part.Rewards.Values.Any(IsWaiting));
        if (road == null) return false;
        // A league unknown to LeagueService gives null, which doesn't match the pattern, so
        // outside the season it counts as no prize.
        return state == InGameEventStateTypeEnum.Active || leagueService.GetLeague(road.LeagueId) is { IsTopLeague: false };

        // Measured by the best rating, so a prize once reached stays due after losses. A step at
        // 1200 waits from exactly 1200 on.
        bool IsWaiting(PvpRoadLeagueInfoModel.Reward step) => !step.Taken && step.ReqExp <= maxRating;
    }

    /// <summary>Shows the next prize, if there is one, on the node of its step.</summary>
    /// <param name="firstRewardSeparator">The step's place in its league, from 1.</param>
    public async Task UpdateReward(ItemData[]? firstReward, int firstRewardSeparator, CancellationToken token)
    {
        // No prize ahead: the frame stays hidden, as UpdateView left it.
        if (firstReward == null) return;
        if (separatedProgressBar.GetSeparator(firstRewardSeparator) is not { } separator)
        {
            EngineConsole.LogWarning($"Failed to display trophy road widget reward: Separator for rating {firstRewardSeparator} not found");
            return;
        }
        // Takes over the separator's horizontal anchor, so the prize stays on its node whatever
        // the bar's width.
        rewardRect.Pin(separator.AnchorMin.X, .5f);
        await LoadIcon(rewardsController.GetDefaultIconByRewards(firstReward, RewardIconTypeEnum.NoBackground) ?? "", rewardIcon, token);
        // A cancelled load throws before this line. After a failed one the frame appears without
        // its picture.
        rewardRect.Object.Active = true;
    }

    /// <summary>The image stays hidden when the picture can't be loaded.</summary>
    public static async Task LoadIcon(string path, Image image, CancellationToken token)
    {
        // Hides the former picture during the load, so it can't be taken for the new one.
        image.Object.Active = false;
        try
        {
            image.Sprite = await Assetry.LoadAssetAsync<Sprite>(path, token);
            image.Object.Active = true;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // Cancellation isn't caught here but passes to the caller, which ends the rest of an
            // outdated refresh. Prize pictures come this way too.
            EngineConsole.LogError($"Failed to display league icon '{path}'\n{error}");
        }
    }

    /// <summary>The time left changes once a second.</summary>
    public void Tick()
    {
        // The label's visibility serves as the sign that the countdown is the face being shown.
        if (nextSeasonLabel.Object.Active && clock.Unscaled - lastUpdateTime >= 1) UpdateNextSeasonTimer();
    }

    protected override Component Build()
    {
        var heading = Row(8, leagueLabel, Space(), Icon("trophy", 34), ratingLabel);
        // With the pivot at the left edge the text starts at the bar's beginning, however long the
        // time is.
        nextSeasonLabel.Pin(0, .5f).Rect.Pivot = new(0, .5f);
        rewardRect.With(TrackPrize(rewardIcon).Pin(.5f, .5f)).Pin(0, .5f).Object.Active = false;
        var progress = Layers(separatedProgressBar.Fill(), rewardRect, nextSeasonLabel).Height(22);
        return Row(24, icon, Column(26, heading, progress).Grow(), availableRewardNotificationContainer)
            .Pad(16, 0, 40, 0).On(Plate(.85f)).Height(128);
    }

    protected override void Created()
    {
        ratingLabel.Object.Add(new RatingLabel("{0}"));
        Object.Add(new DefaultButton());
        Object.Add(new PvpRoadButton());
        Object.Add(new TutorialUILocator("home_road"));
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        eventDispatcher.Subscribe<OnUserUpdated>(UpdateView);
        localizationService.Changed += UpdateView;
        // Catches up on whatever changed while the widget was off and not subscribed.
        UpdateView();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        eventDispatcher.Unsubscribe<OnUserUpdated>(UpdateView);
        localizationService.Changed -= UpdateView;
        // Stops a refresh still waiting for a picture, so it doesn't write into a widget that is
        // off.
        cts?.Cancel();
    }

    void OnInGameEventUpdated(OnInGameEventUpdated update)
    {
        if (update.Type == InGameEventTypeEnum.TopLeague) UpdateView();
    }

    async Task ShowProgress(string leagueId, LeagueModel? next, bool showsPrize, CancellationToken token)
    {
        // The league must be on the loaded road, or First throws.
        var road = trophyRoadService.GetSteps().First(part => part.LeagueId == leagueId);
        var progress = new LeagueProgress(road, next);
        separatedProgressBar.ApplyValues(progress.GetAmount(userController.Rating), progress.GetAmount(userController.MaxRating), progress.Ways);
        // With steps at 100, 200 and 300 and a rating of 150 this finds index 1, so the prize goes
        // to separator 2. When nothing is ahead the step is null, and UpdateReward does nothing.
        var (index, step) = road.Rewards.Values.Index().FirstOrDefault(entry => IsAhead(entry.Item));
        if (showsPrize) await UpdateReward(step?.Items, index + 1, token);

        // Uses the present rating, not the best. After a fall from 200 to 150 the step at 200 is
        // ahead again, and Taken keeps a claimed prize from being offered twice.
        bool IsAhead(PvpRoadLeagueInfoModel.Reward reward) => userController.Rating < reward.ReqExp && !reward.Taken;
    }
}
