/*
 * Makes the shop's objects by two routes. Plain classes are constructed and then have their
 * [ZInject] fields filled by Inject, while views come from a blueprint key through Create, or
 * through shopItemViewFactory for ordinary offers. A view method applies the model before it hands
 * the view over, so the caller's task yields a view that is already filled. Headers, text blocks
 * and timers are filled on the spot and return a finished task; offers and rewards are awaited.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Shops.BankShop.Blocks;
using Halden.Shops.Items;
using Halden.Shops.OfferPopup;
using Halden.Shops.Offers;

namespace Halden.Shops.BankShop;

/// <summary>Makes every piece of the bank shop and of the special offers, a new one for each call.</summary>
public sealed class BankShopFactory : IDefaultBindGlobal
{
    [ZInject] readonly Scope diContainer = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly ShopItemViewFactory shopItemViewFactory = null!;

    public BankShopPurchaser CreatePurchaser() => Inject(new BankShopPurchaser());
    public BankShopBasePresenter<T> CreateBasePresenter<T>(BankShopBaseView view) => Inject(new BankShopBasePresenter<T>(view));

    /// <summary>
    /// Not async: a cancelled token or a failing blueprint throws at the call itself, and no
    /// faulted task is returned.
    /// </summary>
    public Task<BankShopHeaderView> CreateHeader(ShopOfferGroupHeaderModel model, SceneObject parent, CancellationToken token)
    {
        var view = Create<BankShopHeaderView>(model.GetBlueprintAssetryKey(settings.bankShopDefaultHeaderRef), parent, token);
        view.ApplyHeader(model);
        return Task.FromResult(view);
    }

    public Task<BankShopTextBlockView> CreateTextBlock(ShopOfferGroupTextBlockModel model, SceneObject parent, CancellationToken token)
    {
        var view = Create<BankShopTextBlockView>(model.GetBlueprintAssetryKey(settings.bankShopDefaultTextRef), parent, token);
        view.ApplyBlockText(model);
        return Task.FromResult(view);
    }

    public Task<BankShopTimerView> CreateTimer(ShopOfferGroupTimerModel model, SceneObject parent, CancellationToken token)
    {
        var view = Create<BankShopTimerView>(model.GetBlueprintAssetryKey(settings.bankShopDefaultTimerRef), parent, token);
        view.ApplyTimer(model);
        return Task.FromResult(view);
    }

    public async Task<ShopItemView> CreateBaseOffer(ShopOfferModel offer, SceneObject parent, CancellationToken token)
    {
        // Checked here because this path goes round Create, which does the same check for the
        // other views.
        token.ThrowIfCancellationRequested();
        var view = shopItemViewFactory.Create(parent);
        await view.ApplyItem(offer, token);
        return view;
    }

    public async Task<BankShopSpecialView> CreateSpecialOffer(ShopSpecialOfferModel model, SceneObject parent, CancellationToken token)
    {
        var view = Create<BankShopSpecialView>(model.BankShopBlueprintId, parent, token);
        // The false travels on to CreateOfferRewardView, so a banner in the list gets
        // offerRewardRef and offerRewardSmallRef.
        await view.ApplyOffer(model, isPopup: false, token);
        return view;
    }

    /// <summary>One of the rewards within a special offer's banner.</summary>
    public async Task<ShopItemView> CreateOfferRewardView(
        ShopItemModel item, SceneObject parent, bool isBig, bool isPopup, CancellationToken token)
    {
        // The flags choose only the blueprint; the item is applied alike in all four cases. A big
        // reward in a popup takes offerRewardPopupRef, for example.
        string key = (isPopup, isBig) switch
        {
            (true, true) => settings.offerRewardPopupRef,
            (true, false) => settings.offerRewardPopupSmallRef,
            (false, true) => settings.offerRewardRef,
            (false, false) => settings.offerRewardSmallRef,
        };
        var view = Create<ShopItemView>(key, parent, token);
        await view.ApplyItem(item, token);
        return view;
    }

    public async Task<ShopOfferWidgetButtonView> CreateOfferWidgetView(ShopSpecialOfferModel model, SceneObject parent, CancellationToken token)
    {
        var view = Create<ShopOfferWidgetButtonView>(model.WidgetBlueprintId, parent, token);
        await view.ApplyOffer(model, token);
        return view;
    }

    T Create<T>(string key, SceneObject parent, CancellationToken token) where T : Component
    {
        // Tested before anything is instantiated, so a cancelled call adds no object to the
        // parent.
        token.ThrowIfCancellationRequested();
        return Assetry.InstantiateSync<T>(key, parent, diContainer);
    }

    T Inject<T>(T made) where T : class
    {
        // Filled after the constructor has run, so constructors of these classes can't use their
        // injected fields.
        diContainer.Fill(made);
        return made;
    }
}
