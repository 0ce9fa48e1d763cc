/*
 * Joins the shop's services and one BankShopBaseView. OnShow subscribes and starts ApplyAndJump,
 * which hands all offer groups to the view and then scrolls to the wanted currency; after that,
 * events update, add or remove single offers. A purchase goes from the view's click through a
 * purchaser and back to the tile, and received rewards are shown one after another. OnHide ends
 * the subscriptions, while running tasks go on until Dispose cancels their shared token.
 */
using System.Numerics;
using Engine;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Shops.Offers;
using Quillfen.Stratum.Events;

namespace Halden.Shops.BankShop;

/// <summary>What the shop's page and its popup have in common: it feeds the view, buys, and has the goods shown.</summary>
/// <typeparam name="T">The presenter that owns it.</typeparam>
public sealed class BankShopBasePresenter<T>(BankShopBaseView view) : IDisposable
{
    [ZInject] readonly BankShopFactory factory = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly ShopOffersService shopOffersService = null!;

    readonly CancellationTokenSource cts = new();
    ShopOfferGroupModel[] currentGroups = [];
    /// <summary>
    /// Unknown means that no jump is waiting.
    /// </summary>
    CurrencyTypeEnum jumpCurrency;
    /// <summary>
    /// Kept because OnRewardsReceived brings no place: the rewards are shown from where the player
    /// last bought.
    /// </summary>
    Vector2 lastPurchaseWorldPos;
    bool isShowingRewards;

    public CancellationToken GetDisposeToken() => cts.Token;
    public void Dispose() => cts.Cancel();

    public void OnShow()
    {
        view.onOfferPurchase += OnOfferPurchase;
        eventDispatcher.Subscribe<OnOfferGroupStateUpdated>(OnOfferGroupStateUpdated);
        eventDispatcher.Subscribe<OnSpecialOffersSync>(OnSpecialOffersSync);
        eventDispatcher.Subscribe<OnBankUpdated>(OnBankUpdated);
        ApplyAndJump(cts.Token).Forget();
    }

    public void OnHide()
    {
        view.onOfferPurchase -= OnOfferPurchase;
        eventDispatcher.Unsubscribe<OnOfferGroupStateUpdated>(OnOfferGroupStateUpdated);
        eventDispatcher.Unsubscribe<OnSpecialOffersSync>(OnSpecialOffersSync);
        eventDispatcher.Unsubscribe<OnBankUpdated>(OnBankUpdated);
    }

    public void OnRewardsReceived()
    {
        // A running ShowRewards asks for the pool again after each showing, so it finds these
        // rewards itself.
        if (!isShowingRewards) ShowRewards(cts.Token).Forget();
    }

    /// <summary>Where the list will scroll to once it is built.</summary>
    public void SetShowJumpCurrency(CurrencyTypeEnum currency) => jumpCurrency = currency;

    public ShopOfferGroupModel? GetGroup(CurrencyTypeEnum currency) => Array.Find(currentGroups, group => group.Currency == currency);

    public void JumpTo(CurrencyTypeEnum currency)
    {
        if (currency == CurrencyTypeEnum.Unknown) return;
        if (GetGroup(currency) is { } group) view.JumpTo(group.GroupId);
        // Cleared even if the group is missing, so an old wish does not scroll a later list.
        jumpCurrency = CurrencyTypeEnum.Unknown;
    }

    async Task ApplyAndJump(CancellationToken token)
    {
        // Set before the wait, as GetGroup and OnOfferGroupStateUpdated look here while the view
        // is still building.
        currentGroups = [.. shopOffersService.GetAllOfferGroups()];
        await view.ApplyOffers(currentGroups, token);
        // Read after the build, so a currency set during it still counts.
        if (jumpCurrency == CurrencyTypeEnum.Unknown) return;
        await Wait.NextFrame(token);
        JumpTo(jumpCurrency);
    }

    /// <summary>One showing at a time: two would share the reward window. What arrives meanwhile comes next.</summary>
    async Task ShowRewards(CancellationToken token)
    {
        isShowingRewards = true;
        try
        {
            while (rewardsController.GetPoolRewards().Any()) await factory.CreatePurchaser().ShowRewards(lastPurchaseWorldPos, token);
        }
        finally
        {
            // Reached on cancellation and failure too; a flag left true would block all later
            // showings.
            isShowingRewards = false;
        }
    }

    void OnOfferPurchase(ShopItemModel item, bool isShowConfirm, Vector2 worldPos)
    {
        lastPurchaseWorldPos = worldPos;
        Purchase(item, isShowConfirm, worldPos, cts.Token).Forget();
    }

    async Task Purchase(ShopItemModel item, bool isShowConfirm, Vector2 worldPos, CancellationToken token)
    {
        bool isBought = await factory.CreatePurchaser().Purchase(item, isShowConfirm, worldPos, token);
        // The banner of a special offer may have gone with the sync that came before the commit.
        if ((isBought || item.IsAdvertisement) && view.IsOfferShown(item.Id)) await view.UpdateOffer(item.Id, token);
    }

    void OnBankUpdated(OnBankUpdated update)
    {
        foreach (string id in update.RemovedItems) view.RemoveOffer(id);
        // An id in both lists is only removed, or ShowOffer would create its tile anew. Except
        // also drops duplicates, so an id listed twice does not get two tiles.
        foreach (string id in update.UpdatedItems.Except(update.RemovedItems)) ShowOffer(id).Forget();
    }

    void OnOfferGroupStateUpdated(OnOfferGroupStateUpdated update)
    {
        // Groups that this view was not given are none of its concern.
        if (!currentGroups.Any(group => group.GroupId == update.GroupId)) return;
        foreach (string id in shopOffersService.GetGroupOffers(update.GroupId)) ShowOffer(id).Forget();
        view.UpdateGroupTimer(update.GroupId);
    }

    void OnSpecialOffersSync() => view.UpdateSpecialOffers(cts.Token).Forget();

    /// <summary>
    /// An id without a tile gets a new one, which needs the service to know the offer.
    /// </summary>
    Task ShowOffer(string id) =>
        view.IsOfferExists(id) ? view.UpdateOffer(id, cts.Token) : view.CreateBaseOffer(shopOffersService.GetOffer(id)!, cts.Token);
}
