/*
 * Gathers what a survival match has changed and hands it to the view as one PveResultsModel. The
 * state before comes in through SetStartState and the outcome through SetEndState, from the events
 * of a running game or from a caller that sets them itself; both are needed before the window
 * shows. OnShow then pulls the rewards and starts the view, and OnLeaveGame gives them to the
 * inventory.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Combat.Maps;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Settings;
using Halden.Match;
using Halden.Ui;
using Halden.Ui.TopBar;
using Quillfen.Stratum.Logging;

namespace Halden.Pve.Results;

/// <summary>
/// Closes a survival match, be it played to its end or expired. Its rewards become the player's when he leaves.
/// </summary>
public sealed class GameSurvivalResultsPresenter : BasePresenter<GameSurvivalResultsView>, IDefaultBindGlobal
{
    static readonly RewardSourceEnum[] shownSources =
    [
        RewardSourceEnum.SurvivalSurvive, RewardSourceEnum.SurvivalExplore,
        RewardSourceEnum.SurvivalCamps, RewardSourceEnum.SurvivalTime,
    ];

    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    /// <summary>
    /// Pulled from the controller but not yet given to the player. The model for the view is cut
    /// from this list, and OnLeaveGame hands over what it holds.
    /// </summary>
    readonly List<ItemData> rewards = [];

    // The region before the match.
    string regionId = "";
    float previousBestTime, previousExplored, maxMatchTime;
    int previousDefeatedCamps, maxCamps;

    // What the match has come to.
    GameResultEnum gameResult;
    float matchTime, currentBestTime, currentExplored;
    int currentDefeatedCamps;

    public override UILayerEnum Layer => UILayerEnum.Windows;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.leaveSurvivalGame;

    /// <summary>
    /// Null outside a survival match and for a region that PveService does not know; both event
    /// handlers then leave the stored state alone. The mode is tested first because CurrentGame is
    /// read without a null check.
    /// </summary>
    PveRegionModel? PlayedRegion =>
        gameService.GameMode == GameModeEnum.PvE ? pveService.GetRegion(gameService.CurrentGame!.RegionId) : null;

    public override void Initialize()
    {
        base.Initialize();
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Subscribe<OnGameEnded>(OnGameEnded);
    }

    public override void Dispose()
    {
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Unsubscribe<OnGameEnded>(OnGameEnded);
        base.Dispose();
    }

    public void SetStartState(string regionId, float bestTime, float explored, int defeatedCamps, int maxCamps)
    {
        this.regionId = regionId;
        this.maxCamps = maxCamps;
        previousBestTime = bestTime;
        previousExplored = explored;
        previousDefeatedCamps = defeatedCamps;
        maxMatchTime = serverSettingsService.GetMatchDurationTime(GameModeEnum.PvE, regionId);
    }

    public void SetEndState(GameResultEnum result, float matchTime, float bestTime, float explored, int defeatedCamps)
    {
        this.matchTime = matchTime;
        gameResult = result;
        currentBestTime = bestTime;
        currentExplored = explored;
        currentDefeatedCamps = defeatedCamps;
    }

    /// <summary>The saved match has earned something.</summary>
    public bool IsNeedShow() => pveService.HasRewardsForCurrentMatch();

    protected override void OnShow()
    {
        rewards.Clear();
        rewards.AddRange(rewardsController.PullRewards(shownSources));
        // An item from another source has no line in the view, so it is only logged, but it stays
        // in the list and is still given on leaving.
        foreach (var item in rewards.Where(item => !shownSources.Contains(item.sourceType)))
            EngineConsole.LogError("Failed to display survival results reward: Unknown reward source " + item.sourceType);
        // Subscribed first, because ApplyResult asks to leave by itself when there is nothing to
        // show.
        view!.onLeaveGame += OnLeaveGame;
        view.ApplyResult(GetResults(), GetDisposeToken()).Forget();
    }

    protected override void OnHide() => view!.onLeaveGame -= OnLeaveGame;

    /// <summary>After a restart the server tells of all that the player owns, these rewards included.</summary>
    protected override void OnRestart()
    {
        rewards.Clear();
        base.OnRestart();
    }

    PveResultsModel GetResults()
    {
        ItemData[] From(RewardSourceEnum source) => [.. rewards.Where(item => item.sourceType == source)];
        // All time rewards become one sum of coins, 30 and 20 making 50. A sum of 0 gives null,
        // which the model reads as no bonus.
        int bonus = From(RewardSourceEnum.SurvivalTime).Sum(item => item.count);
        // The best exploration is the better of before and now: .6 before and .4 now keeps .6.
        return new(
            gameResult, regionId, maxMatchTime,
            previousBestTime, matchTime, currentBestTime,
            previousExplored, currentExplored, Math.Max(previousExplored, currentExplored),
            previousDefeatedCamps, currentDefeatedCamps, maxCamps,
            matchTime, bonus > 0 ? new(CurrencyTypeEnum.Soft, bonus) : null,
            From(RewardSourceEnum.SurvivalSurvive), From(RewardSourceEnum.SurvivalExplore),
            From(RewardSourceEnum.SurvivalCamps));
    }

    void OnGameInit()
    {
        // Copied now, because a sync writes new progress into this same region model.
        if (PlayedRegion is { } region)
            SetStartState(region.RegionId, region.BestTime, region.Explored, region.DefeatedCamps.Count, region.MaxCamps);
    }

    void OnGameEnded(OnGameEnded ev)
    {
        if (PlayedRegion is not { } region || !gameService.HasPveMatchResultTime) return;
        float explored = mapController.GetExploredArea();
        SetEndState(ev.Result, gameService.PveMatchResultTime, region.BestTime, explored, region.DefeatedCamps.Count);
    }

    void OnLeaveGame(Vector2 worldPosition)
    {
        // Copied and cleared before anything else runs, so a second call finds an empty list and
        // the same items are not given twice.
        ItemData[] won = [.. rewards];
        rewards.Clear();
        CloseWindow();
        var match = TheGame.TryGetClass<GameController>();
        match?.ResetGame(immediate: false).Forget();
        userInventoryController.AddKeptItems(won);
        // The icons fly to the top bar only when there is no match to reset.
        if (match == null) OnTopBarFloatIcon.Raise(eventDispatcher, worldPosition, won);
    }
}
