/*
 * Turns the purchase package's answers and product records into events and EngineIapProduct
 * values. Initialize hands this object to the package as its listener; the package answers in a
 * later frame through OnInitialized or OnInitializeFailed, and purchases arrive through
 * ProcessPurchase or OnPurchaseFailed. Subscribe before calling Initialize, because open purchases
 * are delivered right after OnInitialized. A purchase is closed only by ConfirmPurchase, so until
 * then it is reported again after later fetches.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Store;

/// <summary>The only class that talks to the purchase package. It leaves every purchase open until it is told to confirm it.</summary>
public sealed class EngineIapGateway(PracticePurchasing package, Platform platform) : IEngineIapGateway, IStoreListener
{
    const string name = nameof(EngineIapGateway);
    static readonly string qualifiedName = typeof(EngineIapGateway).FullName!;

    /// <summary>The products of every initialization so far; all are consumables.</summary>
    readonly HashSet<string> catalogue = [];
    /// <summary>
    /// Null until the first Initialize, which takes that as the sign that the platform listeners
    /// are not installed yet.
    /// </summary>
    IThreadDispatcher? dispatcher;
    bool isInitializing, isEngineGamingServicesInitializing;

    public event Action? OnInitializedSuccess;
    public event Action<string>? OnInitializeFailed;
    /// <summary>
    /// Handlers must bear repeats: an unconfirmed purchase is reported as completed again after
    /// each successful start or fetch.
    /// </summary>
    public event Action<EngineIapProduct>? OnPurchaseCompleted, OnDeferredPurchase;
    /// <summary>
    /// The flag is true when the user cancelled; the text holds the reason.
    /// </summary>
    public event Action<EngineIapProduct, bool, string>? OnPurchaseError;

    public bool IsInitialized { get; private set; }
    /// <summary>
    /// Includes ids that the store does not sell, since the package keeps a record of each id it
    /// was asked for.
    /// </summary>
    public IEnumerable<string> AllProductsSKU => package.Products.Select(product => product.Id);

    public IReadOnlyList<StoreProduct> GetAllProducts() => package.Products;

    /// <summary>
    /// The task ends once the package has been told to start, not when it is ready. The outcome
    /// comes through OnInitializedSuccess or OnInitializeFailed.
    /// </summary>
    public async IMarloTask Initialize(string[]? sku)
    {
        Log.Trace($"{name}.Initialize({sku?.Length} SKU)");
        Log.AssertFalse(isInitializing, "_isInitializing must be false");
        if (dispatcher == null)
        {
            dispatcher = new SystemThreadDispatcher();
            if (platform == Platform.ANDROID) InstallListeners();
        }
        // The list grows over calls: after "a" and then "b" the package gets both. It skips the
        // ids it already has.
        catalogue.UnionWith(sku ?? []);
        await StartServices();
        // A failure of the services clears this flag, so it is set after them, and before the
        // package can answer.
        isInitializing = true;
        package.Initialize(this, [.. catalogue]);
    }

    public EngineIapProduct? GetProduct(string productId)
    {
        if (package.FindProduct(productId) is { } product) return ToEngineIapProduct(product);
        Log.Trace($"{name}.GetProduct. Cannot find product with Id: {productId}");
        return null;
    }

    /// <summary>
    /// An id not fetched yet counts as available; false means that the package has a record of it
    /// and the store does not sell it.
    /// </summary>
    public bool IsProductAvailableToPurchase(string id) => package.FindProduct(id)?.IsAvailableToPurchase ?? true;

    public ISKUInfo[] GetAllSku(string[]? productIds)
    {
        // Null asks for every available product, an empty array for none.
        var wanted = package.Products.Where(product => product.IsAvailableToPurchase && (productIds?.Contains(product.Id) ?? true));
        ISKUInfo[] infos = [.. wanted.Select(ToSku)];
        Log.Trace($"{name}.GetAllSku. Returning only already fetched skus: {string.Join(',', infos.Select(info => info.productId))}");
        return infos;
    }

    public void Purchase(EngineIapProduct product, string? payload)
    {
        Log.Trace($"{name}.Purchase. Product ID: {product.Id}. Payload: {payload}");
        // The payload has to be set before InitiatePurchase, which reads it at once. Null leaves
        // the package's value as it is.
        if (payload != null && platform == Platform.IOS) package.ApplicationUserName = payload;
        if (payload != null && platform == Platform.ANDROID) package.ObfuscatedAccountId = payload;
        package.InitiatePurchase((StoreProduct)product.Product!);
    }

    /// <summary>
    /// The package then clears the product's receipt. A purchase whose payment is still deferred is
    /// not closed by this and stays open.
    /// </summary>
    public void ConfirmPurchase(EngineIapProduct product)
    {
        Log.Trace($"{qualifiedName}.ConfirmPurchase. {product.Id}");
        package.ConfirmPendingPurchase((StoreProduct)product.Product!);
    }

    public void FetchAdditionalProducts(string[]? sku, Action<string?> callback)
    {
        Log.Trace($"{name}.FetchAdditionalProducts({sku?.Length} SKU requested)");
        // A null or empty list fetches all known products again.
        string[] ids = sku is { Length: > 0 } ? [.. sku.Distinct()] : [.. AllProductsSKU];
        package.FetchAdditionalProducts(ids, failure =>
        {
            if (failure == null) Log.Trace($"{name}.FetchAdditionalProducts native success (skus requested={ids.Length})");
            else Log.Error($"{name}.FetchAdditionalProducts native fail (skus requested={ids.Length}); error=${failure}");
            // Null tells of success. Open purchases have already gone out through
            // OnPurchaseCompleted by now, because the package delivers them before it answers.
            callback(failure?.ToString());
        });
    }

    /// <param name="isDeferred">Null to ask the store.</param>
    public EngineIapProduct ToEngineIapProduct(StoreProduct product, bool? isDeferred = null)
    {
        // Without a receipt there is no open purchase to describe, so the transaction id and the
        // deferred state stay unset.
        if (product.Receipt == null) return new() { Product = product, Id = product.Id };
        return new()
        {
            Product = product,
            Id = product.Id,
            PurchaseReceipt = product.Receipt,
            TransactionId = GetTransactionIdFromAndroidEngineIapProduct(product),
            IsDeferred = isDeferred ?? (platform == Platform.ANDROID && package.IsPurchasedProductDeferred(product)),
        };
    }

    /// <summary>
    /// Called for products with a receipt on every platform, despite its name. Null means that no
    /// id could be read; the purchase is still reported.
    /// </summary>
    public static string? GetTransactionIdFromAndroidEngineIapProduct(StoreProduct product)
    {
        try
        {
            // Works from the inside out: the receipt's "Payload" is itself JSON text, whose "json"
            // is again JSON text, which holds "orderId".
            return TextIn(TextIn(TextIn(product.Receipt, "Payload"), "json"), "orderId");
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            Log.Error($"{name}.GetTransactionIdFromAndroidEngineIapProduct can't parse json: {Describe(product)}. Error: {error.Message}");
            return null;
        }

        // The cast throws an ArgumentException when the value is an object or array instead of
        // text, hence that type in the catch above.
        static string? TextIn(string? json, string key) => (string?)JObject.Parse(json ?? "")[key];
    }

    /// <summary>
    /// The price in micros is exact decimal arithmetic before the cast cuts off any rest: 0.99
    /// becomes 990000. A product without details gets 0 and null texts; GetAllSku filters those
    /// out.
    /// </summary>
    public static EngineIapSkuInfo ToSku(StoreProduct product) => new()
    {
        title = product.Details?.Name,
        price = product.Details?.PriceText,
        type = product.Type == StoreProductType.Subscription ? SKUType.SUBSCRIPTION : SKUType.INAPP,
        description = product.Details?.Description,
        productId = product.Id,
        priceCurrencyCode = PracticeProduct.Currency,
        priceAmountMicros = (long)((product.Details?.Price ?? 0) * 1_000_000),
    };

    void IStoreListener.OnInitialized()
    {
        Log.Trace($"{qualifiedName}.OnInitialized");
        // Set before the event, so that handlers already see the gateway as ready. A later failure
        // does not reset it.
        IsInitialized = true;
        isInitializing = false;
        OnInitializedSuccess?.Invoke();
    }

    void IStoreListener.OnInitializeFailed(PracticeOutcome reason)
    {
        Log.Trace($"{name}.OnInitializeFailed: {reason}");
        FailInitialization($"{name}.OnInitializeFailed() error: {reason}");
    }

    PurchaseProcessingResult IStoreListener.ProcessPurchase(StoreProduct product)
    {
        Log.Trace($"{name}.ProcessPurchase: {Describe(product)}");
        // On Android a purchase that still awaits payment can arrive here too, so handlers have to
        // look at IsDeferred before they grant anything.
        OnPurchaseCompleted?.Invoke(ToEngineIapProduct(product));
        // Complete would make the package confirm at once, before the goods are granted.
        return PurchaseProcessingResult.Pending;
    }

    void IStoreListener.OnPurchaseFailed(StoreProduct product, PracticeOutcome reason)
    {
        Log.Trace($"{name}.OnPurchaseFailed: {Describe(product)}");
        bool isCancelled = reason == PracticeOutcome.UserCancelled;
        // The product may carry the receipt of an earlier open purchase. The package delivers that
        // one through ProcessPurchase right after this call.
        OnPurchaseError?.Invoke(ToEngineIapProduct(product), isCancelled, $"{name}.OnPurchaseFailed() error: {reason}");
    }

    /// <summary>A store may call these on a thread of its own.</summary>
    void InstallListeners()
    {
        package.QueryProductDetailsFailed += tries => Post(() => Log.Error($"{name} QueryProductDetailsFailedListener(tryCount= {tries})"));
        package.PurchaseDeferred += product => Post(() => ReportDeferred(product));
        package.DisconnectedAtInitialize += () => Post(ReportDisconnect);

        void Post(Action work) => dispatcher!.Enqueue(_ => work(), null);
    }

    /// <summary>
    /// The state comes from the event itself, since the store's answer could have changed by the
    /// time the posted work runs.
    /// </summary>
    void ReportDeferred(StoreProduct product)
    {
        Log.Trace($"{name}.DeferredPurchaseListener triggered for id:{product.Id}");
        OnDeferredPurchase?.Invoke(ToEngineIapProduct(product, isDeferred: true));
    }

    void ReportDisconnect()
    {
        const string unreachable = "Unable to connect to the Google Play Billing service.";
        // The flag is read when the posted work runs. If OnInitializeFailed has come first, this
        // only logs and the failure is not reported twice.
        string outcome = isInitializing ? "Failing initialization." : " But initializing is not in progress, so dont mind.";
        Log.Error($"{unreachable} User may not have a Google account on their device.{outcome}");
        if (isInitializing) FailInitialization(unreachable);
    }

    /// <summary>Once, whatever comes of it: the purchase package is started all the same.</summary>
    async MarloTask StartServices()
    {
        // The flag is never cleared, so a later call returns at once even if the first attempt
        // failed.
        if (isEngineGamingServicesInitializing) return;
        isEngineGamingServicesInitializing = true;
        try
        {
            await package.StartServices("production");
        }
        catch (Exception error)
        {
            Log.Error("Error while initializing engine gaming services: " + error.Message);
            FailInitialization("Error while initializing engine gaming services");
        }
    }

    void FailInitialization(string reason)
    {
        // Cleared before the event, so that a handler may call Initialize again without tripping
        // its assertion.
        isInitializing = false;
        OnInitializeFailed?.Invoke(reason);
    }

    /// <summary>All that a log may show of a purchase: its receipt would let a reader claim the goods.</summary>
    static string Describe(StoreProduct product) => $"{product.Id}, transaction {product.TransactionId}";
}
