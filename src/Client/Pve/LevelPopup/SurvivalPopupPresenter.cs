/*
 * Feeds the survival popup with a region's state and turns its clicks into a match start, a card
 * window or the notice of an incomplete deck. LoadAndShowWindow stores the model before the base
 * shows the window, because OnShow runs ApplyLevel on it. While the popup is open,
 * OnSurvivalSyncEnded runs ApplyLevel again. For a saved match it also arms CloseWithDelay through
 * cts, which OnHide cancels.
 */
using Engine;
using Halden.App.States;
using Halden.Cards.CardPopup;
using Halden.Cards.NotFullDeck;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Scenarios;
using Halden.Ui;
using Halden.Ui.Main;

namespace Halden.Pve.LevelPopup;

/// <summary>What the player has reached in a region, and the way into its match.</summary>
public sealed class SurvivalPopupPresenter : BasePresenter<SurvivalPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly CardPopupPresenter cardPopupPresenter = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly NotFullDeckPopupPresenter notFullDeckPopupPresenter = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;

    PveRegionModel currentModel = null!;
    CancellationTokenSource? cts;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.CloseAlready;
    protected override string Key => settings.survivalPopup;

    public Task LoadAndShowWindow(PveRegionModel model, CancellationToken token)
    {
        currentModel = model;
        return LoadAndShowWindow(token);
    }

    public async Task CloseWithDelay(float time, CancellationToken token)
    {
        await Wait.Seconds(time, Timing.Real, token);
        // The popup may have been closed during the wait.
        if (IsShown) CloseWindow();
    }

    public async Task ShowNotFullDeck(CancellationToken token)
    {
        await notFullDeckPopupPresenter.LoadAndShowWindow(token);
        // True from WaitClose ends the matter here; otherwise this popup makes way for the
        // inventory.
        if (await notFullDeckPopupPresenter.WaitClose(token)) return;
        if (IsShown) CloseWindow();
        mainPresenter.JumpTo(MainScrollTabEnum.Inventory, immediate: false);
    }

    protected override void OnShow()
    {
        view!.onStart += OnStart;
        view.onCardClick += OnCardClick;
        eventDispatcher.Subscribe<OnSurvivalSyncEnded>(ApplyLevel);
        ApplyLevel();
    }

    protected override void OnHide()
    {
        cts?.Cancel();
        view!.onStart -= OnStart;
        view.onCardClick -= OnCardClick;
        eventDispatcher.Unsubscribe<OnSurvivalSyncEnded>(ApplyLevel);
    }

    void ApplyLevel()
    {
        string regionId = currentModel.RegionId;
        bool isOpening = pveService.GetOpeningRegionId() == regionId, matchInProgress = pveService.IsMatchInProgress(regionId);
        // A current region id that is null or empty counts as no match elsewhere.
        bool alreadyMatch = pveService.GetCurrentRegionId() is { Length: > 0 } currentId && currentId != regionId;
        float timeLeft = matchInProgress ? pveService.GetExistsMatchTimeLeft() : pveService.GetOpenRegionTimeLeft();
        // The seconds left become a moment on the real clock, from which the view counts down by
        // itself: 90 left at 1000 gives 1090.
        view!.ApplyLevel(
            currentModel, isOpening, alreadyMatch, matchInProgress, clock.Real + timeLeft, pveService.GetLastPveDeckIndex());
        // A sync may bring another time, so the close armed for the old one is dropped first.
        cts?.Cancel();
        cts = new();
        if (matchInProgress) CloseWithDelay(timeLeft, cts.Token).Forget();
    }

    void OnStart()
    {
        // A scenario's mission goes before the region's own match. When it is not set to
        // autostart, the click starts nothing here.
        if (scenarioService.MissionPvE is not { } mission)
            globalStateController.StartPvE(currentModel.RegionId, currentModel.MapId);
        else if (scenarioService.AutostartMission) globalStateController.StartMission(mission);
    }

    void OnCardClick(RectTransform rect, ICard? card)
    {
        if (card == null) ShowNotFullDeck(GetDisposeToken()).Forget();
        else cardPopupPresenter.LoadAndShowWindow(card, interactable: false, GetDisposeToken()).Forget();
    }
}
