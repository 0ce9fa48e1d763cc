namespace Quillfen.Kinlay.Payments.Legacy;

/// <summary>The old billing plug-in. Each call is answered by one of the events.</summary>
public interface IGooglePaymentController
{
    event Action? billingSupportedEvent;
    event Action<string>? billingNotSupportedEvent;
    /// <summary>All purchases that are not consumed yet, and the products that were asked for.</summary>
    event Action<List<IGooglePurchase>, List<ISKUInfo>>? queryInventorySucceededEvent;
    event Action<string>? queryInventoryFailedEvent;
    /// <summary>The purchase's data and their signature.</summary>
    event Action<string, string>? purchaseCompleteAwaitingVerificationEvent;
    event Action<IGooglePurchase>? purchaseSucceededEvent;
    /// <summary>The reason and the plug-in's code for it.</summary>
    event Action<string, int>? purchaseFailedEvent;
    event Action<IGooglePurchase>? consumePurchaseSucceededEvent;
    event Action<string>? consumePurchaseFailedEvent;

    void enableLogging(bool shouldEnable);
    void setAutoVerifySignatures(bool shouldVerify);
    void init(string? publicKey);
    void unbindService();
    bool areSubscriptionsSupported();
    void queryInventory(string[] skus);
    void purchaseProduct(string sku, string developerPayload);
    void consumeProduct(string sku);
    void consumeProducts(string[] skus);
}
