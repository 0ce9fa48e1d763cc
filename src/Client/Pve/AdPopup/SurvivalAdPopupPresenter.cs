using System.Numerics;
using Engine;
using Halden.Net;
using Halden.Services.Ads;
using Halden.Shops.SlotMachine;
using Halden.Ui;

namespace Halden.Pve.AdPopup;

/// <summary>Offers a film that shortens the wait for the region that is being opened.</summary>
public sealed class SurvivalAdPopupPresenter : BasePresenter<SurvivalAdPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly AdsPopupPresenter adsPopupPresenter = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.survivalAdPopup;

    /// <summary>The new end of the wait comes from the server, also when the film was not watched.</summary>
    public async Task ShowAd(string actionId, CancellationToken token)
    {
        var request = await commandServer.SendCommandAndWait<ShowSlotsAdCommand, OnAdRequestedCommand>(token);
        await adsPopupPresenter.LoadAndShowWindow(actionId, Vector2.Zero, token);
        await adsPopupPresenter.ShowAndWaitAd(request!.requestId, token);
        await commandServer.SendCommandWithTransaction<ForceSyncPveCommand>(token);
        if (IsShown) CloseWindow();
    }

    public async Task CloseWithDelay(float time, CancellationToken token)
    {
        await Wait.NextFrame(token); // Also without time left it is not closed while it is being shown.
        await Wait.Seconds(time, Timing.Real, token);
        if (IsShown) CloseWindow();
    }

    protected override void OnShow()
    {
        float timeLeft = pveService.GetOpenRegionTimeLeft();
        view!.ApplyTime(clock.Real + timeLeft, pveService.GetOpenRegionAdDecreaseTime());
        view.onWatchClick += OnWatchClick;
        CloseWithDelay(timeLeft, view.Object.Life).Forget();
    }

    protected override void OnHide() => view!.onWatchClick -= OnWatchClick;

    void OnWatchClick(string actionId) => ShowAd(actionId, view!.Object.Life).Forget();
}
