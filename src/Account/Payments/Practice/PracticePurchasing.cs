using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Practice;

/// <summary>
/// The practice store as the purchase package shows it. Each answer comes in a later frame,
/// and every start and fetch delivers the unconfirmed purchases again.
/// </summary>
public class PracticePurchasing(PracticeStore store)
{
    readonly OrderedDictionary<string, StoreProduct> products = [];
    IStoreListener? listener;

    /// <summary>With the number of tries.</summary>
    public event Action<int>? QueryProductDetailsFailed;
    public event Action<StoreProduct>? PurchaseDeferred;
    public event Action? DisconnectedAtInitialize;

    /// <summary>Android's and iOS's names for what goes into the receipts of the purchases that follow.</summary>
    public string? ObfuscatedAccountId { get; set; }
    public string? ApplicationUserName { get; set; }

    /// <summary>All that were asked for so far, whether the store sells them or not.</summary>
    public IReadOnlyList<StoreProduct> Products => products.Values;

    /// <summary>The services that a real package needs first; there are none here.</summary>
    public virtual MarloTask StartServices(string environment) => MarloTasksUtilities.CompletedTask;

    public void Initialize(IStoreListener listener, string[] productIds)
    {
        if (this.listener == null) store.Paid += purchase => Deliver(purchase.ProductId);
        this.listener = listener;
        Start(productIds).Forget();
    }

    /// <param name="done">Gets null, or why the fetch has failed.</param>
    public void FetchAdditionalProducts(string[] productIds, Action<PracticeOutcome?> done) => Fetch(productIds, done).Forget();

    public StoreProduct? FindProduct(string productId) => products.GetValueOrDefault(productId);

    public void InitiatePurchase(StoreProduct product) => Buy(product).Forget();

    public void ConfirmPendingPurchase(StoreProduct product)
    {
        if (store.Confirm(product.Id) != null) Refresh(product);
    }

    public bool IsPurchasedProductDeferred(StoreProduct product) => store.FindPurchase(product.Id) is { } purchase && store.IsDeferred(purchase);

    async Task Start(string[] productIds)
    {
        await Wait.NextFrame();
        if (!store.Connect())
        {
            DisconnectedAtInitialize?.Invoke();
            listener!.OnInitializeFailed(PracticeOutcome.PurchasingUnavailable);
            return;
        }
        Add(productIds);
        listener!.OnInitialized();
        DeliverAll();
    }

    async Task Fetch(string[] productIds, Action<PracticeOutcome?> done)
    {
        await Wait.NextFrame();
        if (!store.Connect())
        {
            QueryProductDetailsFailed?.Invoke(1);
            done(PracticeOutcome.PurchasingUnavailable);
            return;
        }
        Add(productIds);
        // Before the answer: a purchase that waits for this fetch must not take an old receipt for its own.
        DeliverAll();
        done(null);
    }

    async Task Buy(StoreProduct product)
    {
        var outcome = await store.Buy(product.Id, ObfuscatedAccountId ?? ApplicationUserName);
        if (outcome == PracticeOutcome.Deferred)
        {
            Refresh(product);
            PurchaseDeferred?.Invoke(product);
            return;
        }
        if (outcome != PracticeOutcome.Paid) listener!.OnPurchaseFailed(product, outcome);
        // After a refusal too: it has freed the product, whose earlier purchase may still be open.
        Deliver(product.Id);
    }

    void Add(string[] productIds)
    {
        foreach (string id in productIds) products.TryAdd(id, new(id, store.FindProduct(id)));
    }

    void DeliverAll()
    {
        foreach (var purchase in store.OpenPurchases) Deliver(purchase.ProductId);
    }

    void Deliver(string productId)
    {
        if (FindProduct(productId) is not { } product) return;
        Refresh(product);
        if (product.Receipt != null && listener!.ProcessPurchase(product) == PurchaseProcessingResult.Complete) ConfirmPendingPurchase(product);
    }

    void Refresh(StoreProduct product)
    {
        var purchase = store.FindPurchase(product.Id);
        product.TransactionId = purchase?.OrderId;
        product.Receipt = purchase == null ? null : Wrap(purchase);
    }

    /// <summary>A receipt is JSON texts within JSON texts.</summary>
    static string Wrap(PracticeReceipt purchase)
    {
        string json = purchase.ToJson();
        var details = new JObject { ["productId"] = purchase.ProductId, ["type"] = PracticeReceipt.ItemType };
        var payload = new JObject
        {
            ["json"] = json,
            ["signature"] = PracticeReceipt.Sign(json),
            ["skuDetails"] = new JArray(details.ToString(Formatting.None)),
        };
        return new JObject { ["Payload"] = payload.ToString(Formatting.None) }.ToString(Formatting.None);
    }
}
