using Engine;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Ui;
using Halden.Ui.NotEnoughMoney;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.PurchaseConfirm;

/// <summary>
/// Shows what an item holds and lets the player choose one of its prices; without prices it only informs.
/// It neither sends nor spends anything: whoever waits for it does.
/// </summary>
public sealed class PurchaseConfirmPopupPresenter : BasePresenter<PurchaseConfirmPopupView>, IDefaultBindGlobal
{
    /// <param name="IsSuccess">The player has chosen a price and can pay it.</param>
    /// <param name="PriceIndex">Among the item's prices; -1 when he has chosen none.</param>
    public sealed record PurchaseConfirmInfo(bool IsSuccess, int PriceIndex);

    [ZInject] readonly NotEnoughMoneyPopupPresenter notEnoughMoneyPopupPresenter = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    TaskCompletionSource<PurchaseConfirmInfo>? utcs;
    string currentItemId = "";
    string? currentItemName, currentItemIcon;
    ItemData[] currentRewards = [];
    ShopItemModel? currentItem;
    string?[] currentNotificationIds = [];

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    protected override string Key => settings.purchaseConfirmPopup;

    public Task<PurchaseConfirmInfo> ShowAndWait(ShopItemModel item, CancellationToken token) => ShowAndWait(item, [], token);

    /// <summary>Load the window first. An earlier wait ends as cancelled; a cancelled token leaves the window open.</summary>
    /// <param name="notificationIds">One for each price.</param>
    public async Task<PurchaseConfirmInfo> ShowAndWait(ShopItemModel item, IEnumerable<string?> notificationIds, CancellationToken token)
    {
        Bind(item.Id, item.Name, item.Icon, item.Rewards);
        currentItem = item;
        currentNotificationIds = [.. notificationIds];
        var wait = new TaskCompletionSource<PurchaseConfirmInfo>();
        utcs = wait;
        using var cancelling = token.Register(() => wait.TrySetCanceled(token));
        if (IsShown) Fill();
        else ShowWindow();
        return await wait.Task;
    }

    /// <summary>Without prices and without a result.</summary>
    public Task LoadAndShowWindow(string itemId, string? itemName, string? itemIcon, ItemData[] rewards, CancellationToken token)
    {
        Bind(itemId, itemName, itemIcon, rewards);
        return LoadAndShowWindow(token);
    }

    protected override void OnShow()
    {
        Fill();
        view!.onPurchase += OnPurchase;
        view.onClose += CloseWindow;
    }

    protected override void OnHide()
    {
        view!.onPurchase -= OnPurchase;
        view.onClose -= CloseWindow;
        currentItem = null;
        TakeWait()?.TrySetResult(new(false, -1));
    }

    void Bind(string itemId, string? itemName, string? itemIcon, ItemData[] rewards)
    {
        TakeWait()?.TrySetCanceled();
        currentItemId = itemId;
        currentItemName = itemName;
        currentItemIcon = itemIcon;
        currentRewards = rewards;
        currentItem = null;
        currentNotificationIds = [];
    }

    void Fill() =>
        view!.ApplyItem(currentItemId, currentItemName, currentItemIcon, currentRewards, currentItem, currentNotificationIds, GetDisposeToken())
            .Forget();

    void OnPurchase(int index, PriceModel? price) => Purchase(index, price, GetDisposeToken()).Forget();

    /// <param name="price">None for that of the store.</param>
    async Task Purchase(int index, PriceModel? price, CancellationToken token)
    {
        var missing = price is { IsFree: false } ? Array.Find(price.GetItems(), item => !userInventoryController.CanSpendOneItem(item)) : null;
        TakeWait()?.TrySetResult(new(missing == null, index));
        CloseWindow();
        if (missing == null) return;
        EngineConsole.Log($"Not enough {missing}");
        await notEnoughMoneyPopupPresenter.LoadAndShowWindow(missing.currencyItem, token);
    }

    TaskCompletionSource<PurchaseConfirmInfo>? TakeWait()
    {
        var wait = utcs;
        utcs = null;
        return wait;
    }
}
