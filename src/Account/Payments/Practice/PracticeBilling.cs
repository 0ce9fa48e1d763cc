using Engine;
using Quillfen.Kinlay.Payments.Legacy;

namespace Quillfen.Kinlay.Payments.Practice;

/// <summary>
/// The practice store as the old billing plug-in shows it; each answer comes in a later frame. The plug-in knows
/// no deferral: such a purchase fails at first, and succeeds by itself when it is paid.
/// </summary>
public sealed class PracticeBilling
{
    const int userCancelled = -1005, refused = -1008;
    readonly PracticeStore store;
    bool isBound;

    public PracticeBilling(PracticeStore store)
    {
        this.store = store;
        store.Paid += Deliver;
    }

    public event Action? BillingSupported;
    public event Action<string>? BillingNotSupported, QueryInventoryFailed, ConsumePurchaseFailed;
    public event Action<List<BillingPurchase>, List<BillingSku>>? QueryInventorySucceeded;
    /// <summary>The purchase's data and their signature.</summary>
    public event Action<string, string>? PurchaseCompleteAwaitingVerification;
    public event Action<BillingPurchase>? PurchaseSucceeded, ConsumePurchaseSucceeded;
    public event Action<string, int>? PurchaseFailed;

    /// <summary>The plug-in's two switches. The store signs its receipts itself and has nothing to log, so they are only kept.</summary>
    public bool IsLogging { get; set; }
    public bool VerifiesSignatures { get; set; } = true;
    public bool AreSubscriptionsSupported => false;

    public void Init(string? publicKey) => Later(() =>
    {
        isBound = store.Connect();
        if (isBound) BillingSupported?.Invoke();
        else BillingNotSupported?.Invoke("The practice store cannot read its purchases");
    });

    public void UnbindService() => isBound = false;

    /// <summary>Answers with all paid purchases that are not consumed, whatever is asked for.</summary>
    public void QueryInventory(string[] skus) => Later(() =>
    {
        if (!isBound)
        {
            QueryInventoryFailed?.Invoke("The billing service is not bound");
            return;
        }
        var owned = store.OpenPurchases.Where(purchase => !store.IsDeferred(purchase)).Select(ToPurchase);
        var products = skus.Select(store.FindProduct).OfType<PracticeProduct>().Select(ToSku);
        QueryInventorySucceeded?.Invoke([.. owned], [.. products]);
    });

    /// <param name="oldSku">The subscription that is replaced; none is sold here.</param>
    public void PurchaseProduct(string sku, string developerPayload, string oldSku) => Buy(sku, developerPayload).Forget();

    public void ConsumeProduct(string sku) => Later(() =>
    {
        if (store.Confirm(sku) is { } purchase) ConsumePurchaseSucceeded?.Invoke(ToPurchase(purchase));
        else ConsumePurchaseFailed?.Invoke($"No purchase of {sku} could be consumed");
    });

    public void ConsumeProducts(string[] skus) => Array.ForEach(skus, ConsumeProduct);

    async Task Buy(string sku, string developerPayload)
    {
        var outcome = await store.Buy(sku, developerPayload);
        if (outcome != PracticeOutcome.Paid) PurchaseFailed?.Invoke($"{outcome}", outcome == PracticeOutcome.UserCancelled ? userCancelled : refused);
        // After a refusal too: it has freed the product, whose earlier purchase may still be open.
        if (store.FindPurchase(sku) is { } purchase && !store.IsDeferred(purchase)) Deliver(purchase);
    }

    void Deliver(PracticeReceipt receipt)
    {
        if (!isBound) return;
        var purchase = ToPurchase(receipt);
        PurchaseCompleteAwaitingVerification?.Invoke(purchase.OriginalJson, purchase.Signature);
        PurchaseSucceeded?.Invoke(purchase);
    }

    static BillingPurchase ToPurchase(PracticeReceipt receipt)
    {
        string json = receipt.ToJson();
        return new(
            PackageName: "practice", receipt.OrderId, receipt.ProductId, receipt.Payload, PracticeReceipt.ItemType, receipt.PaidAt,
            State: (int)GooglePurchaseStateWrapper.Purchased, Token: receipt.OrderId, PracticeReceipt.Sign(json), json);
    }

    static BillingSku ToSku(PracticeProduct product) => new(
        product.Name, product.PriceText, PracticeReceipt.ItemType, product.Description, product.Id,
        PracticeProduct.Currency, (long)(product.Price * 1_000_000));

    static void Later(Action answer)
    {
        Run().Forget();

        async Task Run()
        {
            await Wait.NextFrame();
            answer();
        }
    }
}

/// <summary>The plug-in's record of a purchase.</summary>
public sealed record BillingPurchase(
    string PackageName, string OrderId, string ProductId, string? DeveloperPayload, string Type, long PurchaseTime,
    int State, string Token, string Signature, string OriginalJson)
{
    /// <summary>Without token and signature, which no log may show.</summary>
    public override string ToString() => $"{ProductId}:{OrderId}";
}

/// <summary>The plug-in's record of a product.</summary>
public sealed record BillingSku(
    string Title, string Price, string? Type, string Description, string ProductId, string CurrencyCode, long PriceMicros);
