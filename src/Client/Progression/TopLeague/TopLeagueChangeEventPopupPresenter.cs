/*
 * Opens a popup about the top league season after a league change, waits for its end and then
 * closes the windows in trackedPresenters. The league command only sets needShow; event updates,
 * scroll changes and window changes each call TryHandleInGameEventChange, which opens the popup
 * when the place on screen allows it. OnShow creates pendingClose, OnClose completes it, and
 * WaitClose carries the result back to the waiting method. Initialize and Dispose must stay a pair
 * in what they subscribe.
 */
using Engine;
using Halden.Data;
using Halden.InGameEvents;
using Halden.Net;
using Halden.Progression.Leagues;
using Halden.Progression.Profile;
using Halden.Progression.Rating;
using Halden.Progression.TrophyRoad;
using Halden.Ui;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Halden.Progression.TopLeague;

/// <summary>
/// Tells a player who enters the top leagues whether their season runs. It opens by itself, at home or over a window
/// that shows the old state; afterwards it closes those windows.
/// </summary>
public sealed class TopLeagueChangeEventPopupPresenter : BasePresenter<TopLeagueChangeEventPopupView>, IDefaultBindGlobal
{
    /// <summary>What becomes of a window when the popup closes.</summary>
    public enum CloseTypeEnum { DontClose, CloseAnyway, CloseIfActiveAndNotSilent }

    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly ProfilePresenter profilePresenter = null!;
    [ZInject] readonly PvpRoadPresenter pvpRoadPresenter = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly RatingPopupPresenter ratingPopupPresenter = null!;
    /// <summary>
    /// Windows are closed in the order of entry; a shown one also lets the popup open away from
    /// home.
    /// </summary>
    readonly OrderedDictionary<IPresenter, CloseTypeEnum> trackedPresenters = [];
    /// <summary>
    /// Set from OnShow until OnClose; while it is null, WaitClose has nothing to wait for.
    /// </summary>
    TaskCompletionSource<bool>? pendingClose;
    bool needShow;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    protected override string Key => settings.topLeagueStartPopup;

    bool IsSeasonActive => inGameEventsController.GetEventState(InGameEventTypeEnum.TopLeague) == InGameEventStateTypeEnum.Active;

    public override void Initialize()
    {
        trackedPresenters[ratingPopupPresenter] = CloseTypeEnum.CloseAnyway;
        trackedPresenters[profilePresenter] = CloseTypeEnum.CloseAnyway;
        trackedPresenters[pvpRoadPresenter] = CloseTypeEnum.CloseAnyway;
        eventDispatcher.Subscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        eventDispatcher.Subscribe<OnScrollElementChanged>(OnScrollElementChanged);
        eventDispatcher.Subscribe<OnGUILayersChanged>(OnGUILayersChanged);
        commandServer.RegisterHandler<OnLeagueChangedCommand>(OnLeagueChangedCommand);
        base.Initialize();
    }

    public override void Dispose()
    {
        commandServer.UnregisterHandler<OnLeagueChangedCommand>(OnLeagueChangedCommand);
        eventDispatcher.Unsubscribe<OnGUILayersChanged>(OnGUILayersChanged);
        eventDispatcher.Unsubscribe<OnScrollElementChanged>(OnScrollElementChanged);
        eventDispatcher.Unsubscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        base.Dispose();
    }

    public async Task TryHandleInGameEventChange(CancellationToken token)
    {
        if (!needShow || IsShown || IsLoading) return;
        bool isAtHome = mainPresenter.IsTab(MainScrollTabEnum.Home) && !mainPresenter.HasOverlay();
        // Returning here leaves needShow set, so the next scroll or window change tries again.
        if (!isAtHome && !trackedPresenters.Keys.Any(window => window.IsShown)) return;
        // Cleared before the first await, so calls that arrive during the load do not open it
        // twice.
        needShow = false;
        if (IsClosing) await Wait.Until(() => !IsClosing, token);
        await LoadAndShowWindow(token);
        bool isSilent = await WaitClose(token);
        // CloseTrackedWindows must run whether or not the main window is shown, so it stands first
        // in the condition.
        if (CloseTrackedWindows(isSilent) && mainPresenter.IsShown) mainPresenter.JumpTo(MainScrollTabEnum.Home, immediate: false);
    }

    public void OnClose(bool isSilent)
    {
        // Taken out before CloseWindow, so that later WaitClose calls return at once. It is
        // completed last, since the waiting code may go on inside TrySetResult and should find the
        // popup already told to close.
        var waiting = pendingClose;
        pendingClose = null;
        CloseWindow();
        waiting?.TrySetResult(isSilent);
    }

    /// <summary>Whether the popup was only waved away; false at once while it is not shown.</summary>
    public async Task<bool> WaitClose(CancellationToken token)
    {
        if (pendingClose is not { } waiting) return false;
        // Cancelling throws out of the await, so the caller then closes no windows.
        using var cancelling = token.Register(() => waiting.TrySetCanceled(token));
        return await waiting.Task;
    }

    protected override void OnShow()
    {
        // Covers an opening that did not come through TryHandleInGameEventChange.
        needShow = false;
        pendingClose = new();
        view!.onClose += OnClose;
        if (IsSeasonActive) view.ApplyActiveState();
        else view.ApplyInactiveState(inGameEventsController.GetNextStartRealTime(InGameEventTypeEnum.TopLeague));
    }

    protected override void OnHide() => view!.onClose -= OnClose;

    /// <summary>Only decides whether the popup is needed. The next change of the event or of the windows opens it.</summary>
    void OnLeagueChangedCommand(OnLeagueChangedCommand command)
    {
        // In season the league after the old one decides, otherwise the new league itself. Each
        // command overwrites needShow, so a later change outside the top leagues withdraws a popup
        // not yet opened.
        var league = IsSeasonActive ? leagueService.GetNextLeague(command.oldLeagueId) : leagueService.GetLeague(command.newLeagueId);
        needShow = league is { IsTopLeague: true };
    }

    void OnInGameEventUpdated(OnInGameEventUpdated update)
    {
        if (update.Type == InGameEventTypeEnum.TopLeague) TryHandleInGameEventChange(GetDisposeToken()).Forget();
    }

    void OnScrollElementChanged() => TryHandleInGameEventChange(GetDisposeToken()).Forget();
    void OnGUILayersChanged() => TryHandleInGameEventChange(GetDisposeToken()).Forget();

    /// <summary>Returns whether the main window may turn to the home page. A window that stays open forbids it.</summary>
    bool CloseTrackedWindows(bool isSilent)
    {
        bool jump = true;
        // The array fixes the set of shown windows before the first is closed, as closing changes
        // what IsShown returns.
        foreach (var (window, type) in trackedPresenters.Where(entry => entry.Key.IsShown).ToArray())
        {
            bool closes = type == CloseTypeEnum.CloseAnyway || (type == CloseTypeEnum.CloseIfActiveAndNotSilent && IsSeasonActive && !isSilent);
            if (closes)
            {
                EngineConsole.Log($"Top leagues state changed to active. Close window {window}.");
                window.CloseWindow();
            }
            // DontClose blocks the jump only in season; out of season the window stays open and
            // the jump is still allowed.
            if (type == CloseTypeEnum.DontClose && IsSeasonActive) jump = false;
        }
        return jump;
    }
}
