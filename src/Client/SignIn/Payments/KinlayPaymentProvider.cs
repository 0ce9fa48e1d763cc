/*
 * Loads the store's products for the signed-in account and carries out purchases of them.
 * Initialize shares one load between callers and keeps it when it succeeds; Take then stores the
 * products and announces their currency. BuyProduct makes sure of that load, finds the item, lets
 * Buy talk to the payment manager and turns the final status into a hint and a bool. Reset drops
 * both the products and the finished load, so the next Initialize asks again.
 */
using Engine;
using Halden.Data;
using Halden.Services.Attribution;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Hint;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Halden.SignIn.Payments;

/// <summary>Buys through the account that is signed in.</summary>
public sealed class KinlayPaymentProvider : IPlatformPaymentProvider, IDefaultBindGlobal
{
    [ZInject] readonly IKinlayConnect kinlay = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly PlatformWindows platformWindows = null!;
    [ZInject] readonly PracticeAttribution attribution = null!;
    [ZInject] readonly PracticeStore store = null!;

    Dictionary<string, MarloPaymentProduct<MarloPaymentItem>> products = [];
    /// <summary>
    /// Null before the first load and after Reset; otherwise the latest load, whether running, done
    /// or failed.
    /// </summary>
    MarloTask<bool>? initTask;

    public event Action<ProductsReceivedEventArgs>? onProductsReceived;

    public IReadOnlyDictionary<string, MarloPaymentProduct<MarloPaymentItem>> Products => products;

    public MarloTask<bool> Initialize()
    {
        // A load that is still running or has returned true is reused. Null, a result of false or
        // a load that ended in an exception starts a new one.
        if (initTask is not ({ Status: MarloTaskStatus.Pending } or { Status: MarloTaskStatus.Resolved, Result: true }))
            initTask = Load();
        return initTask;
    }

    public void Reset()
    {
        products = [];
        // Without this, Initialize would go on returning the old success while products stays
        // empty.
        initTask = null;
    }

    public MarloPaymentItem? GetProductItem(string productName, string productId) =>
        KinlayPaymentUtils.GetItemByProductId(products.GetValueOrDefault(productName), productId);

    public async MarloTask<bool> BuyProduct(string offerIdent, uint offerUid, string productName, string productId, uint paymentId)
    {
        // Starting from FAILED lets a failed load, an unknown item and an exception all end in the
        // same hint and a result of false.
        var status = PaymentResponseStatus.FAILED;
        try
        {
            if (await Initialize())
            {
                EngineConsole.Log("BuyProduct:: " + productName);
                if (GetProductItem(productName, productId) is { } item)
                    status = await Buy(item, CreateExtraData(item, offerIdent, offerUid, paymentId));
            }
        }
        catch (Exception error)
        {
            EngineConsole.LogError("BuyProduct:: Buy failed with exception: " + error.Message);
        }
        if (status == PaymentResponseStatus.DEFERRED) Tell("hint_payment_pending", HintTypeEnum.Neutral);
        if (status == PaymentResponseStatus.FAILED) Tell("hint_payment_failed", HintTypeEnum.Bad);
        // True means paid and finished. A deferred purchase gives false after its own hint, and a
        // cancelled one gives false with no hint at all.
        return status == PaymentResponseStatus.SUCCESS;
    }

    public async MarloTask<bool> BuyTestProduct(uint paymentId)
    {
        // Makes sure that products is filled before the first one is taken; First throws when
        // there is none, and the item needs its SKUInfo.
        await Initialize();
        var (name, product) = products.First();
        return await BuyProduct("test_offer", 0, name, product.Items[0].SKUInfo!.productId, paymentId);
    }

    /// <summary>How it has ended for the player: a failure that leaves the purchase open in the store only defers his goods.</summary>
    async MarloTask<PaymentResponseStatus> Buy(MarloPaymentItem item, JObject extraData)
    {
        // An item can only come from a load that had a manager, hence no check here. An answer
        // without a response counts as FAILED.
        var result = await kinlay.manager!.Payment.Buy(item, extraData, default);
        var status = result.Response?.Status ?? PaymentResponseStatus.FAILED;
        if (result.Success) EngineConsole.Log("BuyProduct:: Buy success with status " + status);
        else if (status == PaymentResponseStatus.CANCELLED) EngineConsole.LogWarning("BuyProduct:: Buy canceled " + result.ErrorText);
        else EngineConsole.LogError("BuyProduct:: Buy failed with error" + result.ErrorText);
        // The old billing plug-in knows no deferral, and takes the product of such a purchase for available.
        bool isOpen = !item.IsAvailableToPurchase() || store.FindPurchase(item.SKUInfo!.productId) != null;
        // Only FAILED is ever changed: if the store still holds a purchase of this product, FAILED
        // becomes DEFERRED and the player reads "pending" instead of "failed". SUCCESS and
        // CANCELLED pass through even when a purchase is open.
        return status == PaymentResponseStatus.FAILED && isOpen ? PaymentResponseStatus.DEFERRED : status;
    }

    /// <summary>A store that refuses says why in a window of its own, and needs no hint under it.</summary>
    void Tell(string key, HintTypeEnum type)
    {
        if (platformWindows.Top == null) hintPresenter.Say(key, type);
    }

    async MarloTask<bool> Load()
    {
        // Prepared scenes need no account; they sell nothing.
        if (kinlay.manager is not { } manager) return true;
        var result = await manager.Payment.LoadInfo(null, default);
        EngineConsole.Log("[test] Payment provider Initialized");
        // A missing link anywhere in the server's data gives an empty list, which still counts as
        // a successful load; Take then only warns.
        if (result.Success) Take(manager.ServerData.Social?.Payment?.Products ?? []);
        else
            EngineConsole.LogError($"Unable to get products from kinlay data ----- {result.ErrorText}"
                + $" ----- LocalCurrencyAppliedSuccessfully: {result.LocalCurrencyAppliedSuccessfully}");
        return result.Success;
    }

    void Take(Dictionary<string, MarloPaymentProduct<MarloPaymentItem>> received)
    {
        // Set before the event is raised, so that its listeners already find the new goods in
        // Products.
        products = received;
        var lines = products.Select(product => $"\nproduct {product.Key} Items: {product.Value.Items.Count}");
        if (products.Count == 0) EngineConsole.LogWarning("No products received!");
        else EngineConsole.Log($"Received {products.Count} products" + string.Concat(lines));
        // The first product that names a currency speaks for them all.
        string? currency = products.Values.Select(product => product.Currency?.Id).FirstOrDefault(id => id != null);
        onProductsReceived?.Invoke(new(currency ?? ""));
    }

    /// <summary>What the collector of statistics and the game server shall find with the payment.</summary>
    JObject CreateExtraData(MarloPaymentItem item, string offerIdent, uint offerUid, uint paymentId) => new()
    {
        ["stat_extra"] = new JObject
        {
            ["product_id/dict"] = item.SKUInfo!.productId,
            ["price_tier/dict"] = item.Price,
            ["offer_id/dict"] = offerIdent,
            ["offer_uid/ui64"] = offerUid,
            ["adjust_id/s"] = attribution.DeviceId.Length > 0 ? attribution.DeviceId : "Unknown",
        },
        ["deferred_payment_id"] = paymentId,
    };
}
