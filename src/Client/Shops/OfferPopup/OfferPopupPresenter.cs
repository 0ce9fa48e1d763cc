using System.Numerics;
using Engine;
using Halden.Data;
using Halden.Scenarios;
using Halden.Shops.BankShop;
using Halden.Shops.Offers;
using Halden.Ui;
using Halden.Ui.Main;

namespace Halden.Shops.OfferPopup;

/// <summary>
/// One special offer over the menu: by itself when the player arrives and the cooldowns allow it, or from its widget.
/// What is bought here is shown by the home page, once the popup has closed.
/// </summary>
public sealed class OfferPopupPresenter : BasePresenter<OfferPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly BankShopFactory factory = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly OffersShowService showService = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    [ZInject] readonly ShopOffersService shopOffersService = null!;

    /// <summary>The one that is shown, or loaded and about to be.</summary>
    ShopSpecialOfferModel? offer;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.offerPopupRef;

    /// <summary>Chooses the offer that will show itself, if any may, and loads it hidden.</summary>
    public async Task LoadIfNeed(CancellationToken token)
    {
        if (!showService.IsCommonCooldownExpired()) return;
        var chosen = shopOffersService.GetSpecialOffers().OrderByDescending(candidate => candidate.ShowWeight)
            .FirstOrDefault(candidate => candidate.IsShowFullScreen && showService.IsOfferCooldownExpired(candidate.Id));
        if (chosen == null) return;
        offer = chosen;
        await LoadWindow(token);
    }

    /// <summary>Waits until nothing lies over the main window. During a lesson the offer is kept for another time.</summary>
    public async Task ShowIfNeedOnMainMenuEnter(CancellationToken token)
    {
        if (offer == null) return;
        await Wait.Until(() => mainPresenter.IsShown, token);
        if (!scenarioService.IsSomeMetaStepActive()) await Wait.Until(() => !mainPresenter.HasOverlay(), token);
        // While it waited, a lesson may have begun, or the offer may have gone.
        if (scenarioService.IsSomeMetaStepActive() || shopOffersService.GetSpecialOffer(offer?.Id ?? "") == null) offer = null;
        if (offer == null || view == null) return;
        showService.RegisterShow(offer);
        ShowWindow();
    }

    /// <summary>The player has asked for it, so no cooldown counts.</summary>
    public Task BindAndShow(ShopSpecialOfferModel model, CancellationToken token)
    {
        offer = model;
        return LoadAndShowWindow(token);
    }

    /// <summary>An offer that can't be shown is reported and forgotten: it must not keep the player from the menu.</summary>
    public override async Task<bool> LoadWindow(CancellationToken token)
    {
        bool isLoaded = false;
        try
        {
            if (view == null && !await base.LoadWindow(token)) return false;
            if (offer != null) await view!.ApplyOffer(offer, token);
            isLoaded = true;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Loop.Current.Report(error);
        }
        finally
        {
            if (!isLoaded) offer = null;
        }
        return isLoaded;
    }

    public void OnOfferPurchase(ShopItemModel item, Vector2 worldPos) => Purchase(item, worldPos).Forget();

    public async Task Purchase(ShopItemModel item, Vector2 worldPos)
    {
        bool isBought = await factory.CreatePurchaser().Purchase(item, isShowConfirm: false, worldPos, GetDisposeToken());
        // A payment may be settled long after its popup has closed.
        if ((isBought || item.IsAdvertisement) && offer?.Id == item.Id) CloseWindow();
    }

    protected override void OnShow()
    {
        view!.onOfferPurchase += OnOfferPurchase;
        view.onTimerEnds += CloseWindow;
        view.onClose += CloseWindow;
        eventDispatcher.Subscribe<OnSpecialOffersSync>(OnSpecialOffersSync);
    }

    protected override void OnHide()
    {
        offer = null;
        view!.onOfferPurchase -= OnOfferPurchase;
        view.onTimerEnds -= CloseWindow;
        view.onClose -= CloseWindow;
        eventDispatcher.Unsubscribe<OnSpecialOffersSync>(OnSpecialOffersSync);
    }

    /// <summary>A payment that was put off may be settled while the popup still offers what it has bought.</summary>
    void OnSpecialOffersSync()
    {
        if (shopOffersService.GetSpecialOffer(offer?.Id ?? "") == null) CloseWindow();
    }
}
