/*
 * Plays the billing plug-in beneath a payment provider. Init and inventory queries raise their
 * events before they return, while purchases and consumes only wait for the test, which raises the
 * matching event through the Report methods. Consume requests are noted in AskedToConsume, so a
 * test can see what the provider wants before it answers.
 */
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Payments.Legacy;
using Quillfen.Kinlay.Payments.Practice;

namespace Tests;

/// <summary>A billing plug-in that describes products at once, but reports purchases and consumes only when the test says so.</summary>
sealed class ScriptedBilling : IGooglePaymentController
{
    public event Action? billingSupportedEvent;
    public event Action<List<IGooglePurchase>, List<ISKUInfo>>? queryInventorySucceededEvent;
    public event Action<IGooglePurchase>? purchaseSucceededEvent, consumePurchaseSucceededEvent;
    public event Action<string, int>? purchaseFailedEvent;
    public event Action<string>? consumePurchaseFailedEvent;
    public event Action<string>? billingNotSupportedEvent { add { } remove { } }
    public event Action<string>? queryInventoryFailedEvent { add { } remove { } }
    public event Action<string, string>? purchaseCompleteAwaitingVerificationEvent { add { } remove { } }

    /// <summary>Never describes its products.</summary>
    public bool IsSilent { get; init; }
    /// <summary>What the next inventories hold.</summary>
    public List<string> Owned { get; } = [];
    /// <summary>
    /// Keeps the order of the requests and their repeats, so a product that is asked for twice
    /// stands here twice.
    /// </summary>
    public List<string> AskedToConsume { get; } = [];

    /// <summary>
    /// Nothing checks that the product was bought or is to be consumed, so a test can also report
    /// late, twice or unasked.
    /// </summary>
    public void ReportPurchase(string sku) => purchaseSucceededEvent?.Invoke(PurchaseOf(sku));
    public void ReportFailure(int code) => purchaseFailedEvent?.Invoke("No", code);
    public void ReportConsume(string sku) => consumePurchaseSucceededEvent?.Invoke(PurchaseOf(sku));
    /// <summary>
    /// Neither failure event names a product. The provider has to know which purchase or consume
    /// was open.
    /// </summary>
    public void ReportFailedConsume() => consumePurchaseFailedEvent?.Invoke("No");

    public void init(string? publicKey) => billingSupportedEvent?.Invoke();
    public void consumeProduct(string sku) => AskedToConsume.Add(sku);
    public void consumeProducts(string[] skus) => AskedToConsume.AddRange(skus);
    public void purchaseProduct(string sku, string developerPayload) { }
    public void enableLogging(bool shouldEnable) { }
    public void setAutoVerifySignatures(bool shouldVerify) { }
    public void unbindService() { }
    public bool areSubscriptionsSupported() => false;

    public void queryInventory(string[] skus)
    {
        // Raises no event at all, not even a failure, so the query stays unanswered.
        if (IsSilent) return;
        // Owned is read at the time of the query, so a later addition shows only in the next one.
        // Each product costs 2.125 EUR, halfway between two cents, which a buyer hears as 2.12.
        queryInventorySucceededEvent?.Invoke([.. Owned.Select(PurchaseOf)], [.. skus.Select(sku => new SampleStore.Good(sku, 2.125, "EUR"))]);
    }

    /// <summary>
    /// Purchases share the order id "order" and differ only by product, so messages read like
    /// gems.0.99(order).
    /// </summary>
    static LegacyBillingPurchaseWrapper PurchaseOf(string sku) =>
        new() { productId = sku, originalJson = new PracticeReceipt("order", sku, Payload: null, PaidAt: 0).ToJson() };
}
