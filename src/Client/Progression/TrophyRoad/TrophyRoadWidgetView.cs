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
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;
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
    readonly Image icon = Illustration("leagues/paper", 100);
    readonly Text leagueLabel = Label("", 34), ratingLabel = Label("", 34), nextSeasonLabel = Small("", Colors.Sentence, 30);
    readonly StepTrack separatedProgressBar = new();
    readonly Component availableRewardNotificationContainer = Mark("!", -6, -2);
    double lastUpdateTime;

    /// <summary>The time left changes once a second.</summary>
    public void Tick()
    {
        if (nextSeasonLabel.Object.Active && clock.Unscaled - lastUpdateTime >= 1) UpdateNextSeasonTimer();
    }

    protected override Component Build()
    {
        var heading = Row(8, leagueLabel, Space(), Icon("trophy", 34), ratingLabel);
        nextSeasonLabel.Pin(0, .5f).Rect.Pivot = new(0, .5f);
        var progress = Layers(separatedProgressBar.Fill(), nextSeasonLabel).Height(22);
        return Row(24, icon, Column(26, heading, progress).Grow(), availableRewardNotificationContainer)
            .Pad(16, 0, 40, 0).On(Plate(.85f)).Height(128);
    }

    protected override void Created()
    {
        ratingLabel.Object.Add(new RatingLabel());
        Object.Add(new DefaultButton());
        Object.Add(new PvpRoadButton());
        Object.Add(new TutorialUILocator("home_road"));
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        eventDispatcher.Subscribe<OnUserUpdated>(UpdateView);
        localizationService.Changed += UpdateView;
        UpdateView();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        eventDispatcher.Unsubscribe<OnUserUpdated>(UpdateView);
        localizationService.Changed -= UpdateView;
    }

    void OnInGameEventUpdated(OnInGameEventUpdated update)
    {
        if (update.Type == InGameEventTypeEnum.TopLeague) UpdateView();
    }

    void UpdateView()
    {
        // Before the first profile there is no league.
        if (leagueService.GetLeague(userController.LeagueId ?? "") is not { } league) return;
        if (trophyRoadService.GetSteps().FirstOrDefault(part => part.LeagueId == league.Id) is not { } road) return;
        icon.Sprite = Assetry.LoadSprite(league.Icon);
        leagueLabel.Value = localizationService.LocalizedOrKey(league.Name);
        var next = leagueService.GetNextLeague(league.Id);
        bool isSeason = inGameEventsController.GetEventState(InGameEventTypeEnum.TopLeague) == InGameEventStateTypeEnum.Active;
        bool hasUnclaimedReward = HasUnclaimedReward(isSeason);
        availableRewardNotificationContainer.Object.Active = hasUnclaimedReward;
        nextSeasonLabel.Object.Active = !isSeason && next is null or { IsTopLeague: true };
        separatedProgressBar.Object.Active = !nextSeasonLabel.Object.Active;
        if (nextSeasonLabel.Object.Active) UpdateNextSeasonTimer();
        else ShowProgress(road, new(road, next), !hasUnclaimedReward);
    }

    void ShowProgress(PvpRoadLeagueInfoModel road, LeagueProgress progress, bool hasPrize)
    {
        separatedProgressBar.Value = progress.GetAmount(userController.Rating) / progress.Ways;
        separatedProgressBar.Best = progress.GetAmount(userController.MaxRating) / progress.Ways;
        int prize = road.Rewards.Values.ToList().FindIndex(step => userController.Rating < step.ReqExp && !step.Taken);
        if (!hasPrize || prize < 0)
        {
            separatedProgressBar.Steps(progress.Ways);
            return;
        }
        var items = road.Rewards.GetAt(prize).Value.Items;
        var picture = Assetry.LoadSprite(rewardsController.GetDefaultIconByRewards(items, RewardIconTypeEnum.Mini)!);
        separatedProgressBar.Steps(progress.Ways, prize + 1, picture);
    }

    void UpdateNextSeasonTimer()
    {
        lastUpdateTime = clock.Unscaled;
        float left = Math.Max(0, inGameEventsController.GetNextStartRealTime(InGameEventTypeEnum.TopLeague) - (float)clock.Real);
        nextSeasonLabel.Value = localizationService.Localize("home_trophyroad_next_season_timer", Helper.GetTimeLocalizedFormat(left, localizationService));
    }

    /// <summary>Prizes of the top leagues count only while their season runs.</summary>
    bool HasUnclaimedReward(bool isSeason) =>
        trophyRoadService.GetSteps().FirstOrDefault(part => part.Rewards.Values.Any(step => !step.Taken && step.ReqExp <= userController.MaxRating)) is { } part
        && leagueService.GetLeague(part.LeagueId) is { } league && (isSeason || !league.IsTopLeague);
}
