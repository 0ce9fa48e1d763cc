/*
 * Joins the survival road's view to the region data, the server and the windows that open from it.
 * OnShow takes the list of regions, subscribes to view and global events and fills the view;
 * OnHide undoes this. Syncs, tab changes and layer changes lead to ShowOpenEffects, which plays
 * the clearing of the fog and then stores which regions have been cleared. A claim passes through
 * ClaimReward, which prepares the results window before it asks the server for the reward.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Pve.LevelPopup;
using Halden.Pve.Results;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Hint;
using Halden.Ui.Main;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Logging;

namespace Halden.Pve.Road;

/// <summary>The page of the survival road.</summary>
public sealed class SurvivalPresenter : SimplePresenter<SurvivalView>, IDefaultBindGlobal
{
    [ZInject] readonly GameSurvivalResultsPresenter resultsPresenter = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly SurvivalPopupPresenter popupPresenter = null!;
    [ZInject] readonly UserController userController = null!;

    /// <summary>
    /// Taken once in OnShow. The order matters, as OnLevelChosen measures distance along the road
    /// by index.
    /// </summary>
    PveRegionModel[] currentLevels = [];

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.survival;

    /// <summary>Of the preference that lists the regions whose fog has lifted.</summary>
    public string FogKey => $"pve_road_fog_levels_{userController.UserId}";

    /// <summary>The regions whose clouds the player has seen dissolve on this computer.</summary>
    public string[] GetOpenedFogLevels() => [.. JArray.Parse(preferences.GetText(FogKey, "[]")).Select(id => (string)id!)];

    public void UpdateOpenedFogLevels()
    {
        // The list is written anew, not added to. A region that is still being opened counts as
        // reached, so its later change to opened brings no new entry.
        var reached = pveService.GetAllRegions().Where(region => region.IsOpened || IsOpening(region));
        preferences.Set(FogKey, new JArray(reached.Select(region => region.RegionId)).ToString());
    }

    /// <summary>Takes what an expired match has earned.</summary>
    public async Task ClaimReward(CancellationToken token)
    {
        // A missing region is logged by FindClaimedRegion; a missing match ends the claim
        // silently.
        if (FindClaimedRegion() is not { } region || pveService.GetRawSavedMatch() is not { } match) return;
        // The figures from before the match go in first, so that the results can compare them with
        // the end state set below. Both are read before the command is sent.
        SetStartState(region);
        float bestTime = Math.Max(match.inGameTime, region.BestTime);
        // The best time is the longer one: 300 seconds now against 240 before gives 300. The
        // explored share is turned from percent into a fraction, 45 into .45.
        resultsPresenter.SetEndState(
            GameResultEnum.Draw, match.inGameTime, bestTime, match.exploredPercent / 100f, match.defeatedCamps.Length);
        var claiming = commandServer.SendCommandWithTransaction(new GetPveRewardsCommand { matchKey = match.matchKey }, token);
        await guiController.ShowThrobber(claiming);
        // The throbber has already waited for the same task, so this only reads its result. A
        // refused claim skips the window, but the level is still reset and a sync still requested.
        if (await claiming && resultsPresenter.IsNeedShow()) await resultsPresenter.LoadAndShowWindow(token);
        view!.ResetCurrentLevel();
        await commandServer.SendCommandAndForget<ForceSyncPveCommand>(token);
    }

    protected override void OnShow()
    {
        currentLevels = [.. pveService.GetAllRegions()];
        view!.onLevelChosen += OnLevelChosen;
        view.onClaimReward += OnClaimReward;
        view.onOpenTimerEnd += OnOpenTimerEnd;
        eventDispatcher.Subscribe<OnScrollElementChanged>(OnScrollElementChanged);
        eventDispatcher.Subscribe<OnGUILayersChanged>(OnGUILayersChanged);
        eventDispatcher.Subscribe<OnSurvivalSyncEnded>(OnSurvivalSyncEnded);
        ApplyLevels();
    }

    /// <summary>
    /// Mirrors OnShow. A handler left subscribed would run twice after the next show.
    /// </summary>
    protected override void OnHide()
    {
        view!.onLevelChosen -= OnLevelChosen;
        view.onClaimReward -= OnClaimReward;
        view.onOpenTimerEnd -= OnOpenTimerEnd;
        eventDispatcher.Unsubscribe<OnScrollElementChanged>(OnScrollElementChanged);
        eventDispatcher.Unsubscribe<OnGUILayersChanged>(OnGUILayersChanged);
        eventDispatcher.Unsubscribe<OnSurvivalSyncEnded>(OnSurvivalSyncEnded);
        view.ClearLevels();
    }

    bool IsOpening(PveRegionModel region) => region.RegionId == pveService.GetOpeningRegionId();

    void ApplyLevels()
    {
        string? currentId = pveService.GetCurrentRegionId();
        if (currentId != null && pveService.GetRegion(currentId) is { } region) SetStartState(region);
        view!.ApplyLevels(
            currentLevels, currentId, pveService.GetExistsMatchTimeLeft(),
            pveService.GetOpeningRegionId(), pveService.GetOpenRegionTimeLeft(), GetOpenedFogLevels());
    }

    void SetStartState(PveRegionModel region) =>
        resultsPresenter.SetStartState(
            region.RegionId, region.BestTime, region.Explored, region.DefeatedCamps.Count, region.MaxCamps);

    PveRegionModel? FindClaimedRegion()
    {
        string? regionId = pveService.GetCurrentRegionId();
        if (string.IsNullOrEmpty(regionId))
        {
            EngineConsole.LogError("Failed to claim a PvE reward: No game in progress");
            return null;
        }
        var region = pveService.GetRegion(regionId);
        if (region == null) EngineConsole.LogError($"Failed to claim a PvE reward: Region '{regionId}' not found");
        return region;
    }

    /// <summary>A region may open while the player looks at the road.</summary>
    void OnSurvivalSyncEnded()
    {
        // This must come before ShowOpenEffects: it hands the view the stored fog list, which
        // ShowOpenEffects then overwrites. In the other order a newly reached region would already
        // be listed as cleared.
        ApplyLevels();
        ShowOpenEffects();
    }

    void OnClaimReward() => ClaimReward(view!.Object.Life).Forget();
    /// <summary>
    /// The region is not opened here when the timer runs out; the server is asked for a sync
    /// instead.
    /// </summary>
    void OnOpenTimerEnd() => commandServer.SendCommandAndForget<ForceSyncPveCommand>(GetDisposeToken());
    void OnGUILayersChanged() => ShowOpenEffects();

    void OnScrollElementChanged()
    {
        // The road is moved while another tab is chosen, so it is not pulled from under a player
        // who is looking at it.
        if (!mainPresenter.IsTab(MainScrollTabEnum.Survival)) view!.ScrollToLastOpenedOrCurrentLevel();
        ShowOpenEffects();
    }

    void ShowOpenEffects()
    {
        // Nothing is played or stored while the road is off its tab or covered, so a region's
        // clearing waits until it can be seen.
        if (!mainPresenter.IsTab(MainScrollTabEnum.Survival) || mainPresenter.HasOverlay()) return;
        view!.ShowOpenEffects(GetDisposeToken()).Forget();
        UpdateOpenedFogLevels();
    }

    /// <summary>Of the locked regions only the next few answer a tap.</summary>
    void OnLevelChosen(PveRegionModel model)
    {
        int index = Array.IndexOf(currentLevels, model);
        // If the setting were 3, a tap on locked index 5 would show the hint only if index 2 is
        // opened. Near the start the index is held at 0, so the first region decides.
        if (model.IsOpened || IsOpening(model)) popupPresenter.LoadAndShowWindow(model, GetDisposeToken()).Forget();
        else if (index < 0) EngineConsole.LogError("Failed to choose a level: Unknown level " + model.RegionId);
        else if (currentLevels[Math.Max(0, index - settings.pveRoadFogClickableLevelNumber)].IsOpened) ShowLockedHint();
    }

    void ShowLockedHint()
    {
        string text = localizationService.LocalizedOrKey("survival_warning_level_locked");
        hintPresenter.SafeLoadAndShowWindow(text, HintTypeEnum.Neutral).Forget();
    }
}
