using Engine;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Progression.Leagues;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>The player's league and how far he has come in it, with the next prize on his way.</summary>
public sealed class TrophyRoadWidgetView : Widget
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly TrophyRoadService trophyRoadService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Image icon = Art("leagues/paper", 100);
    readonly Text leagueLabel = Label("", 34), ratingLabel = Label("", 34);
    readonly Way progressBar = new();
    readonly Component availableRewardNotificationContainer = Mark("!", -6, -2);

    protected override Component Build() =>
        Row(24,
            icon,
            Column(26, Row(8, leagueLabel, Space(), Icon("trophy", 34), ratingLabel), progressBar).Grow(),
            availableRewardNotificationContainer)
        .Pad(16, 0, 40, 0).On(Plate(.85f)).Height(128);

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnUserUpdated>(UpdateView);
        localizationService.Changed += UpdateView;
        UpdateView();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnUserUpdated>(UpdateView);
        localizationService.Changed -= UpdateView;
    }

    void UpdateView()
    {
        // Before the first profile there is no league.
        if (leagueService.GetLeague(userController.LeagueId ?? "") is not { } league || trophyRoadService.GetSteps().FirstOrDefault(part => part.LeagueId == league.Id) is not { } road) return;
        icon.Sprite = Sprites.Find(league.Icon);
        leagueLabel.Value = localizationService.LocalizedOrKey(league.Name);
        ratingLabel.Value = GuiHelpers.ToNumberString(userController.Rating);
        int end = leagueService.GetNextLeague(league.Id)?.RequiredMaxRating ?? int.MaxValue;
        int[] marks = [road.ReqExp, .. road.Rewards.Values.Select(step => step.ReqExp), end];
        progressBar.Value = Share(marks, userController.Rating);
        progressBar.Best = Share(marks, userController.MaxRating);
        var prize = road.Rewards.Values.FirstOrDefault(step => userController.Rating < step.ReqExp && !step.Taken);
        progressBar.Steps(marks.Length - 1, prize == null ? null : IconOf(prize.Items[0]));
        availableRewardNotificationContainer.Object.Active = HasUnclaimedReward();
    }

    /// <summary>Every step is as long as the others on the bar, however much rating it takes.</summary>
    static float Share(int[] marks, int rating)
    {
        int next = Array.FindIndex(marks, mark => mark > rating);
        if (next < 0) return 1;
        return next == 0 ? 0 : (next - 1 + (float)(rating - marks[next - 1]) / (marks[next] - marks[next - 1])) / (marks.Length - 1);
    }

    /// <summary>Prizes of the top leagues count only while their season runs.</summary>
    bool HasUnclaimedReward() =>
        trophyRoadService.GetSteps().FirstOrDefault(part => part.Rewards.Values.Any(step => !step.Taken && step.ReqExp <= userController.MaxRating)) is { } part
        && leagueService.GetLeague(part.LeagueId) is { IsTopLeague: false };

    static string IconOf(ItemData item) => item.type switch
    {
        RewardTypeEnum.Currency => item.item ?? "gift",
        RewardTypeEnum.Chest => "chest_small",
        RewardTypeEnum.CardUnlock or RewardTypeEnum.CardExp => "cards",
        _ => "gift",
    };
}
