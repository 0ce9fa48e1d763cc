using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Legacy;

/// <summary>
/// Buys through the old billing plug-in. Each of its inventories holds the purchases that were never consumed,
/// so any question about products finishes what was interrupted.
/// </summary>
public sealed class AndroidPaymentProvider : MobilePaymentProvider
{
    const int notSupportedCode = 666;
    static readonly int[] cancelCodes = [-1002, -1005];

    readonly IGooglePaymentController controller;
    /// <summary>The plug-in consumes one product at a time: the first.</summary>
    readonly List<string> consumeQueue = [];
    /// <summary>The billing service's first answer; null before it.</summary>
    Result? initResult;

    public AndroidPaymentProvider(
        PaymentCommonComponents components, IMockPaymentDialog mockDialog, IEngineEventsHandler? events, IGooglePaymentController controller)
        : base(components, mockDialog, timeSettings: null, events, timer: null)
    {
        Log.Trace("AndroidPaymentProvider.construct();");
        this.controller = controller;
    }

    bool IsSupported => initResult is { Success: true };

    /// <summary>Does not wait for the billing service; until that answers, purchases and questions fail.</summary>
    protected override MarloTask<Result> DoInit(PaymentInitParams? initParams)
    {
        initResult = null;
        // The account service judges the signatures.
        controller.setAutoVerifySignatures(false);
        controller.billingSupportedEvent += BillingSupportedEvent;
        controller.billingNotSupportedEvent += BillingNotSupportedEvent;
        controller.queryInventorySucceededEvent += QueryInventorySucceededEvent;
        controller.queryInventoryFailedEvent += QueryInventoryFailedEvent;
        controller.purchaseSucceededEvent += PurchaseSucceededEvent;
        controller.purchaseFailedEvent += PurchaseFailedEvent;
        controller.consumePurchaseSucceededEvent += ConsumePurchaseSucceededEvent;
        controller.consumePurchaseFailedEvent += ConsumePurchaseFailedEvent;
        controller.init(null);
        return base.DoInit(initParams);
    }

    protected override void RequestUpdatePendingPurchases(bool shouldUpdateAllSku)
    {
        Log.Trace($"{GetName()}.UpdatePendingPurchases. make a RequestSKU call to get pending payments.");
        EnqueueSkuRequest(new(Callback: null, Skus: [], CachedSkus: []));
    }

    protected override void RequestBuy(PaymentRequestHolder request)
    {
        if (!IsSupported)
        {
            PurchaseFailedEvent($"{GetName()}.RequestBuy(): billing not supported", notSupportedCode);
            return;
        }
        var transaction = request.Response?.Transaction ?? throw new InvalidOperationException("The payment has no transaction");
        controller.purchaseProduct(request.ProductId!, new JObject { ["request_id"] = transaction.Id }.ToString(Formatting.None));
    }

    protected override void RequestGetProductData(string[] skus)
    {
        if (IsSupported) controller.queryInventory(skus);
        else QueryInventoryFailedEvent($"{GetName()}.RequestGetProductData(): billing not supported");
    }

    protected override void RequestConsume(string? productId, string? responseTransactionId)
    {
        if (productId == null)
        {
            Log.Error("Can't consume product due to productId is null");
            return;
        }
        if (!consumeQueue.Contains(productId)) consumeQueue.Add(productId);
        // Also for a product that was there already: its first consume may never have been answered.
        if (consumeQueue.Count == 1) ConsumeNextInQueue();
    }

    protected override JObject RequestFillPaymentUpdateBody(object purchase) => new() { ["purchase"] = Tools.JTokenFromObject(purchase) };

    string GetName() => $"{Kind}({Provider})";

    void BillingSupportedEvent()
    {
        if (initResult != null)
        {
            if (Initialized) Log.Trace($"{GetName()}.billingSupportedEvent. skipping. already was initted");
            return;
        }
        Log.Trace($"{GetName()}.billingSupportedEvent; All is good.");
        initResult = Result.SuccessResult(null);
    }

    void BillingNotSupportedEvent(string error)
    {
        string alarm = $"!!!!!!!!!!{GetName()}.billingNotSupportedEvent:";
        if (initResult != null)
        {
            if (Initialized) Log.Trace($"{alarm}{error}; skipping. already was initted");
            return;
        }
        string text = error + ". Before investigating the problem be sure your account is logged in Google Play Store on the device";
        Log.Trace(alarm + text);
        initResult = Result.ErrorResult(text);
    }

    void QueryInventorySucceededEvent(List<IGooglePurchase> purchases, List<ISKUInfo> skus)
    {
        string owned = string.Join(", ", purchases.Select(purchase => $"{purchase.productId}:{purchase.orderId}"));
        string offered = string.Join(", ", skus.Select(sku => $"{sku.productId}:{sku.price}{sku.priceCurrencyCode}"));
        Log.Trace($"{GetName()}.queryInventorySucceededEvent. total purchases:\n{owned}\nTotal skus:\n{offered}");
        NativeResponseProductData(skus, true, null);
        if (purchases.Count > 0) Log.Trace($"{GetName()}.queryInventorySucceededEvent. Proceed with purchase queue");
        purchases.ForEach(PurchaseSucceededEvent);
    }

    void QueryInventoryFailedEvent(string error)
    {
        Log.Trace($"{GetName()}.queryInventoryFailedEvent:{error}");
        NativeResponseProductData(null, false, error);
    }

    void PurchaseSucceededEvent(IGooglePurchase purchase)
    {
        Log.Trace("AndroidPaymentProvider.purchaseSucceededEvent (check all states):" + purchase.productId);
        var status = purchase.purchaseState switch
        {
            GooglePurchaseStateWrapper.Purchased => PaymentResponseStatus.SUCCESS,
            GooglePurchaseStateWrapper.Canceled => PaymentResponseStatus.CANCELLED,
            _ => PaymentResponseStatus.FAILED,
        };
        NativeResponsePurchase(purchase.productId, purchase, status, null);
    }

    void PurchaseFailedEvent(string error, int response)
    {
        Log.Trace($"AndroidPaymentProvider.purchaseFailedEvent {error}, response: {response}");
        var status = cancelCodes.Contains(response) ? PaymentResponseStatus.CANCELLED : PaymentResponseStatus.FAILED;
        NativeResponsePurchase(null, null, status, error);
    }

    void ConsumeNextInQueue()
    {
        Log.Trace($"{GetName()}.ConsumeNextInQueue. queue count={consumeQueue.Count}");
        if (consumeQueue.Count == 0) return;
        Log.Trace($"{GetName()}.ConsumeNextInQueue Calling native consume...");
        controller.consumeProduct(consumeQueue[0]);
    }

    void ConsumePurchaseSucceededEvent(IGooglePurchase purchase)
    {
        consumeQueue.Remove(purchase.productId);
        NativeResponseConsumeFinished(true, purchase.productId, consumeInProcess: consumeQueue.Count > 0);
        ConsumeNextInQueue();
    }

    void ConsumePurchaseFailedEvent(string error)
    {
        if (consumeQueue.Count > 0) consumeQueue.RemoveAt(0);
        NativeResponseConsumeFinished(false, error, consumeInProcess: consumeQueue.Count > 0);
        ConsumeNextInQueue();
    }

    // The levels of this plug-in's receipts. The provider itself sends the purchase's record as it is.

    public sealed record GoogleIAPProduct([property: JsonProperty("Payload")] string? Payload);

    public sealed record GoogleIAPPayload(
        [property: JsonProperty("json")] string? Json,
        [property: JsonProperty("signature")] string? Signature,
        [property: JsonProperty("skuDetails")] string? SkuDetails);

    public sealed record GoogleIAPSkuDetails(
        [property: JsonProperty("productId")] string? ProductId,
        [property: JsonProperty("type")] string? ItemType);
}
