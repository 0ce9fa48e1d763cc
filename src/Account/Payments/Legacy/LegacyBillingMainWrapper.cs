/*
 * Lets code written for IGooglePaymentController work with PracticeBilling. Calls go straight to
 * the plug-in, and its events come back through the private On handlers, which turn purchases and
 * products into LegacyBillingPurchaseWrapper and LegacyBillingSkuInfoWrapper, so that listeners do
 * not depend on the plug-in's types. The constructor already subscribes. Disable and Enable stop
 * and restart the events but leave the forwarded calls as they are.
 */
using Quillfen.Kinlay.Payments.Practice;

namespace Quillfen.Kinlay.Payments.Legacy;

/// <summary>Forwards calls to the billing plug-in, and raises its events again with the account library's own records.</summary>
public sealed class LegacyBillingMainWrapper : IGooglePaymentController
{
    readonly PracticeBilling plugin;

    public LegacyBillingMainWrapper(PracticeBilling plugin)
    {
        this.plugin = plugin;
        Enable();
    }

    public event Action? billingSupportedEvent;
    public event Action<string>? billingNotSupportedEvent, queryInventoryFailedEvent, consumePurchaseFailedEvent;
    public event Action<List<IGooglePurchase>, List<ISKUInfo>>? queryInventorySucceededEvent;
    public event Action<string, string>? purchaseCompleteAwaitingVerificationEvent;
    public event Action<IGooglePurchase>? purchaseSucceededEvent, consumePurchaseSucceededEvent;
    public event Action<string, int>? purchaseFailedEvent;

    /// <summary>Listens to the plug-in, once however often it is called.</summary>
    public void Enable()
    {
        // Removing a handler that is not subscribed does nothing, so this does no harm on the
        // first call. Without it a second Enable would subscribe each handler twice, and one
        // purchase would be announced two times.
        Disable();
        plugin.BillingSupported += OnSupported;
        plugin.BillingNotSupported += OnNotSupported;
        plugin.QueryInventorySucceeded += OnInventory;
        plugin.QueryInventoryFailed += OnInventoryFailed;
        plugin.PurchaseCompleteAwaitingVerification += OnAwaitingVerification;
        plugin.PurchaseSucceeded += OnPurchased;
        plugin.PurchaseFailed += OnPurchaseFailed;
        plugin.ConsumePurchaseSucceeded += OnConsumed;
        plugin.ConsumePurchaseFailed += OnConsumeFailed;
    }

    /// <summary>
    /// Has to remove the same handlers that Enable adds: one left out here would stay subscribed
    /// and pile up with each Enable. Until this runs, the plug-in's events also keep a reference to
    /// this object.
    /// </summary>
    public void Disable()
    {
        plugin.BillingSupported -= OnSupported;
        plugin.BillingNotSupported -= OnNotSupported;
        plugin.QueryInventorySucceeded -= OnInventory;
        plugin.QueryInventoryFailed -= OnInventoryFailed;
        plugin.PurchaseCompleteAwaitingVerification -= OnAwaitingVerification;
        plugin.PurchaseSucceeded -= OnPurchased;
        plugin.PurchaseFailed -= OnPurchaseFailed;
        plugin.ConsumePurchaseSucceeded -= OnConsumed;
        plugin.ConsumePurchaseFailed -= OnConsumeFailed;
    }

    public void enableLogging(bool shouldEnable) => plugin.IsLogging = shouldEnable;
    public void setAutoVerifySignatures(bool shouldVerify) => plugin.VerifiesSignatures = shouldVerify;
    public void init(string? publicKey) => plugin.Init(publicKey);
    public void unbindService() => plugin.UnbindService();
    public bool areSubscriptionsSupported() => plugin.AreSubscriptionsSupported;
    public void queryInventory(string[] skus) => plugin.QueryInventory(skus);
    /// <summary>
    /// The interface offers no oldSku, so each purchase passes the same fixed value for it.
    /// </summary>
    public void purchaseProduct(string sku, string developerPayload) => plugin.PurchaseProduct(sku, developerPayload, oldSku: "");
    public void consumeProduct(string sku) => plugin.ConsumeProduct(sku);
    public void consumeProducts(string[] skus) => plugin.ConsumeProducts(skus);

    void OnSupported() => billingSupportedEvent?.Invoke();
    void OnNotSupported(string error) => billingNotSupportedEvent?.Invoke(error);
    void OnInventoryFailed(string error) => queryInventoryFailedEvent?.Invoke(error);
    void OnAwaitingVerification(string data, string signature) => purchaseCompleteAwaitingVerificationEvent?.Invoke(data, signature);
    /// <summary>
    /// With no listener the argument is not evaluated and no wrapper is made. Otherwise each event
    /// gets a new wrapper, which its listeners share.
    /// </summary>
    void OnPurchased(BillingPurchase purchase) => purchaseSucceededEvent?.Invoke(LegacyBillingPurchaseWrapper.CreateWrapper(purchase));
    void OnPurchaseFailed(string error, int code) => purchaseFailedEvent?.Invoke(error, code);
    void OnConsumed(BillingPurchase purchase) => consumePurchaseSucceededEvent?.Invoke(LegacyBillingPurchaseWrapper.CreateWrapper(purchase));
    void OnConsumeFailed(string error) => consumePurchaseFailedEvent?.Invoke(error);

    /// <summary>
    /// Both lists are new and keep the plug-in's order, so a listener can change them without
    /// changing the plug-in's own lists.
    /// </summary>
    void OnInventory(List<BillingPurchase> purchases, List<BillingSku> skus) =>
        queryInventorySucceededEvent?.Invoke(
            [.. purchases.Select(LegacyBillingPurchaseWrapper.CreateWrapper)],
            [.. skus.Select(LegacyBillingSkuInfoWrapper.CreateWrapper)]);
}
