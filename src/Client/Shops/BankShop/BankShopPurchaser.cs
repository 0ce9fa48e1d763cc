using System.Numerics;
using Engine;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Net;
using Halden.Services.Ads;
using Halden.Shops.Offers;
using Halden.Shops.PurchaseConfirm;
using Halden.Shops.SuccessPurchase;
using Halden.Ui.TopBar;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.BankShop;

/// <summary>Buys an offer of the bank, whether a currency, a film or real money pays, and shows the goods.</summary>
public sealed class BankShopPurchaser
{
    [ZInject] readonly AdsPopupPresenter adsPopupPresenter = null!;
    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly PurchaseConfirmPopupPresenter purchaseConfirmPopupPresenter = null!;
    [ZInject] readonly PurchaseSender purchaseSender = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly ShopOffersService shopOffersService = null!;
    [ZInject] readonly SuccessPurchasePopupPresenter successPurchasePopupPresenter = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    /// <summary>True when the server has sold the offer; for a film, when it was watched to its end.</summary>
    /// <param name="worldPos">Of the button that was pressed.</param>
    public async Task<bool> Purchase(ShopItemModel item, bool isShowConfirm, Vector2 worldPos, CancellationToken token)
    {
        if (purchaseSender.IsBusy) return false;
        if (!item.IsAvailable) return Refuse(item, "Item isn't available");
        if (item.IsAdvertisement && !adsService.IsAvailable(item.AdActionId!)) return Refuse(item, "Advert isn't available");
        if (!item.IsAdvertisement && isShowConfirm && !await Confirm(item, token)) return false;
        if (item is not ShopOfferModel offer)
        {
            EngineConsole.LogError($"Failed to purchase '{item.Id}': Isn't an offer");
            return false;
        }
        token.ThrowIfCancellationRequested();
        var command = new PurchaseOfferCommand(offer.Id, offer.GroupId);
        return await (offer.IsAdvertisement ? PurchaseForAdvert(offer, command, worldPos, token) : Send(offer, command, token));
    }

    /// <summary>Shows all that waits in the queue, then adds it to what the player owns, also when it is cancelled halfway.</summary>
    public async Task ShowRewards(Vector2 worldPos, CancellationToken token)
    {
        List<ItemData> pulled = [];
        try
        {
            bool isReal = false;
            while (rewardsController.PullRewards(out var batch, out string? chestId))
            {
                pulled.AddRange(batch);
                // Before the window: a special offer that is bought will be gone by the time it closes.
                isReal |= IsRewardForRealPrice(batch);
                await ShowBatch(batch, chestId, token);
            }
            if (isReal) await ShowSuccess(token);
        }
        finally
        {
            userInventoryController.AddKeptItems(pulled);
        }
        foreach (var same in pulled.Where(reward => reward.type == RewardTypeEnum.Currency).GroupBy(reward => reward.currencyItem))
            eventDispatcher.Trigger(new OnTopBarFloatIcon(same.Key, worldPos, same.Sum(reward => reward.count)));
    }

    /// <summary>What real money has bought names its offer as its source.</summary>
    public bool IsRewardForRealPrice(ItemData[] rewards) =>
        rewards.Any(reward => reward.sourceType == RewardSourceEnum.Custom && shopOffersService.GetOffer(reward.source) is { IsReal: true });

    /// <summary>The completion learns whether the film was watched, whatever happens.</summary>
    public async Task ShowAndWaitAds(
        long requestId, string adActionId, Vector2 worldPos, TaskCompletionSource<bool> completion, CancellationToken token)
    {
        bool isWatched = false;
        try
        {
            await adsPopupPresenter.LoadAndShowWindow(adActionId, worldPos, token);
            isWatched = await adsPopupPresenter.ShowAndWaitAd(requestId, token);
        }
        finally
        {
            completion.TrySetResult(isWatched);
        }
    }

    async Task<bool> Confirm(ShopItemModel item, CancellationToken token)
    {
        await purchaseConfirmPopupPresenter.LoadWindow(token);
        if (!(await purchaseConfirmPopupPresenter.ShowAndWait(item, token)).IsSuccess)
        {
            EngineConsole.Log($"Failed to purchase {item.Id}");
            return false;
        }
        // A new day may have put other goods under the same id while the player made up his mind.
        bool isReplaced = item is ShopOfferModel && !IsSameDeal(item, shopOffersService.GetOffer(item.Id));
        if (isReplaced) return Refuse(item, "Item isn't available");
        return true;
    }

    /// <summary>The server sends its offers anew now and then, so the same deal need not be the same object.</summary>
    static bool IsSameDeal(ShopItemModel chosen, ShopItemModel? current)
    {
        return current != null && LinesOf(chosen).SequenceEqual(LinesOf(current));

        static IEnumerable<(RewardTypeEnum, string?, int)> LinesOf(ShopItemModel item) =>
            item.GetPrices().SelectMany(price => price.GetItems()).Concat(item.Rewards).Select(line => (line.type, line.item, line.count));
    }

    Task<bool> Send(ShopOfferModel offer, PurchaseOfferCommand command, CancellationToken token) =>
        purchaseSender.Send(command, offer.GetPrices()).WaitAsync(token);

    async Task<bool> PurchaseForAdvert(ShopOfferModel offer, PurchaseOfferCommand command, Vector2 worldPos, CancellationToken token)
    {
        var watched = new TaskCompletionSource<bool>();
        using var cancelling = token.Register(() => watched.TrySetCanceled(token));
        using var listening = CancellationTokenSource.CreateLinkedTokenSource(token);
        ShowRequestedAd().Forget();
        try
        {
            return await Send(offer, command, token) && await watched.Task;
        }
        finally
        {
            listening.Cancel();
        }

        async Task ShowRequestedAd()
        {
            if (await commandServer.WaitCommand<OnAdRequestedCommand>(listening.Token, command) is { } request)
                await ShowAndWaitAds(request.requestId, offer.AdActionId!, worldPos, watched, token);
            else watched.TrySetResult(false);
        }
    }

    async Task ShowBatch(ItemData[] batch, string? chestId, CancellationToken token)
    {
        try
        {
            await rewardsPresenter.LoadOrShowWindow(
                hasFloatIcons: false, autoMode: false, applyRewards: false, Vector2.Zero, title: "", chestId, batch, token);
        }
        finally
        {
            if (rewardsPresenter.IsShown) rewardsPresenter.CloseWindow();
        }
    }

    async Task ShowSuccess(CancellationToken token)
    {
        await successPurchasePopupPresenter.LoadWindow(token);
        try
        {
            await successPurchasePopupPresenter.ShowAndWait(token);
        }
        finally
        {
            successPurchasePopupPresenter.CloseWindow();
        }
    }

    bool Refuse(ShopItemModel item, string reason)
    {
        EngineConsole.Log($"Failed to purchase '{item.Id}': {reason}");
        purchaseSender.ShowRefusal();
        return false;
    }
}
