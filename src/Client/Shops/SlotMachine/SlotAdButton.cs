/*
 * Keeps an advert button's visibility in step with the server's offer and the supply of adverts,
 * and runs the advert when it is clicked. The click asks the server for a request, and its id goes
 * with the advert that is then shown.
 */
using Engine;
using Halden.Net;
using Halden.Services.Ads;
using Halden.Ui.Animations;
using Quillfen.Stratum.Events;

namespace Halden.Shops.SlotMachine;

/// <summary>Shows a button below it while the server offers a token for a film and there is a film to show.</summary>
public sealed class SlotAdButton(Button button) : AdButtonAnimation(button.Object)
{
    const string actionId = "slots_film";

    [ZInject] readonly AdsPopupPresenter adsPopupPresenter = null!;
    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly SlotsService slotsService = null!;

    protected override void Enabled()
    {
        button.Clicked += OnClick;
        eventDispatcher.Subscribe<OnSlotsAdAvailableChanged>(UpdateView);
        eventDispatcher.Subscribe<OnAdsRewardedViewUpdated>(UpdateView);
        // The events tell only of later changes, so the present state is read here.
        UpdateView();
    }

    protected override void Disabled()
    {
        button.Clicked -= OnClick;
        eventDispatcher.Unsubscribe<OnSlotsAdAvailableChanged>(UpdateView);
        eventDispatcher.Unsubscribe<OnAdsRewardedViewUpdated>(UpdateView);
    }

    void UpdateView() => button.Object.Active = slotsService.IsSlotAdAvailable() && adsService.IsAvailable(actionId);
    void OnClick() => ShowAd(Object.Life).Forget();

    async Task ShowAd(CancellationToken token)
    {
        // The offer is withdrawn before the first wait; the server's next
        // OnSlotsAdAvailableCommand sets it anew.
        slotsService.SetAdAvailable(false);
        // Without a reply there is no request id, so no popup opens.
        if (await commandServer.SendCommandAndWait<ShowSlotsAdCommand, OnAdRequestedCommand>(token) is not { } request) return;
        await adsPopupPresenter.LoadAndShowWindow(actionId, Rect.Position, token);
        await adsPopupPresenter.ShowAndWaitAd(request.requestId, token);
    }
}
