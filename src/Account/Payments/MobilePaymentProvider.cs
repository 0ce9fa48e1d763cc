using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>
/// All of a purchase in a store that does not depend on the store. No payment is lost because of one rule:
/// the store keeps a purchase open, and reports it again when asked, until the account service has judged its receipt.
/// This file follows a purchase up to the store's report; Update takes it from there, Retries asks again, Products has the prices.
/// </summary>
public abstract partial class MobilePaymentProvider : PaymentProviderExtender, IMobilePaymentProvider
{
    const int busyCode = 666;

    /// <summary>The products whose purchase has not ended, each with the buyer who waits for the store's report, if any.</summary>
    readonly Dictionary<string, PaymentRequestHolder?> paymentRequestsInProgress = [];
    /// <summary>The purchase that was started last, until it is reported.</summary>
    PaymentRequestHolder? last;
    bool buyInProgress, isConsumingDisabled;

    protected MobilePaymentProvider(
        PaymentCommonComponents components, IMockPaymentDialog mockDialog, MobilePaymentTimeSettings? timeSettings,
        IEngineEventsHandler? events, IKinlayTimer? timer) : base(components, mockDialog, timer)
    {
        this.timer = timer ?? new KinlayTimer();
        this.timeSettings = timeSettings ?? new();
        if (events != null) events.OnResumed += OnApplicationResumed;
        MockPayment.ItemPurchaseSucceeded += OnItemPurchaseSucceeded;
        MockPayment.ItemBecomePending += (productId, isPending, error) => SetPending(productId ?? "", isPending, error);
    }

    public event Action<string, bool, string?>? ProductAvailableToPurchaseChanged;

    protected IReadOnlyCollection<string> PendingProducts => paymentRequestsInProgress.Keys;

    public bool IsProductAvailableToPurchase(string sku) =>
        !paymentRequestsInProgress.ContainsKey(sku) && IsProductAvailableToPurchaseInternal(sku);

    /// <summary>Starts the store's purchase and answers with one <see cref="NativeResponsePurchase"/>.</summary>
    protected abstract void RequestBuy(PaymentRequestHolder request);

    protected virtual bool IsProductAvailableToPurchaseInternal(string sku) => skuCache.ContainsKey(sku);

    protected override async MarloTask<Result> DoInit(PaymentInitParams? initParams) => Result.SuccessResult(null);

    protected override void ProceedBuy(PaymentRequestHolder request, CancellationToken token)
    {
        string productId = request.ProductId ?? throw new ArgumentException("A store sells only what has a product id");
        if (GetPendingRequest(productId) != null)
        {
            request.Complete(PaymentResponseStatus.FAILED, new() { Code = busyCode, Message = "Another purchase in progress" });
            return;
        }
        last = request;
        buyInProgress = true;
        resumeWait?.Cancel();
        SetPending(productId, true, null, request);
        try
        {
            RequestBuy(request);
        }
        catch (Exception error)
        {
            // The store was never asked, so it will not report: the product and the queue must not wait for it.
            NativeResponsePurchase(productId, null, PaymentResponseStatus.FAILED, error.ToString());
        }
    }

    /// <summary>The store reports a purchase: the awaited one, one of an earlier run, or a deferred one that is paid now.</summary>
    /// <param name="productId">Null for the purchase that was started last.</param>
    /// <param name="purchase">The store's own record; it comes back in <see cref="RequestFillPaymentUpdateBody"/>.</param>
    protected void NativeResponsePurchase(string? productId, object? purchase, PaymentResponseStatus status, string? error)
    {
        Log.Trace($"{Kind}.NativeResponsePurchase() status={status}({(error == null ? "" : ", error=" + error)}, productId {productId})");
        buyInProgress = false;
        resumeWait?.Cancel();
        if (string.IsNullOrEmpty(productId)) productId = last?.ProductId;
        else if (last != null && last.ProductId != productId)
            Log.Trace($"{Kind}.ResponsePurchase() ProductId != _last.ProductId; {productId} != {last.ProductId}");

        if (productId == null) Log.Warning($"{Kind}.NativeResponsePurchase() names no product, and no purchase was started");
        else HandleReport(productId, purchase, status, error);
        CheckForRequestSkuQueue();
    }

    void HandleReport(string productId, object? purchase, PaymentResponseStatus status, string? error)
    {
        var request = GetPendingRequest(productId);
        if (request == last) last = null;
        switch (status)
        {
            case PaymentResponseStatus.SUCCESS when purchase != null:
                Finish(productId, purchase, request);
                break;
            case PaymentResponseStatus.SUCCESS:
                string missing = $"{Kind}.NativeResponsePurchase status is {status} but purchase object is NULL or isEnabledConsume = false";
                SetPending(productId, false, missing);
                Fail(request, missing);
                break;
            case PaymentResponseStatus.DEFERRED:
                const string deferred = "Received receipt with status 'Deferred'. Meaning we cannot consume this product right now";
                Log.Trace($"{Kind}.NativeResponsePurchase - {deferred}");
                SetPending(productId, true, null);
                request?.Complete(status, ApiError.FromMessage(error ?? deferred));
                break;
            default:
                SetPending(productId, false, error);
                request?.Complete(status, new() { Message = error });
                break;
        }
    }

    void Finish(string productId, object purchase, PaymentRequestHolder? request)
    {
        CheckForDisabledConsuming(request);
        SetPending(productId, true, null);
        if (isConsumingDisabled)
        {
            Log.Warning("_isConsumingDisabled = true;");
            Fail(request, "Consuming is disabled");
            return;
        }
        TryFinishTransactionAndConsume(purchase, request, productId).Fail(error =>
        {
            Log.Error($"Got Error while TryFinishTransactionAndConsume: ex={error}");
            if (request is { IsCompleted: false }) request.Complete(PaymentResponseStatus.FAILED, ApiError.FromException(error));
        });
    }

    /// <summary>A payload can leave purchases open on purpose; that holds until another payload says otherwise.</summary>
    void CheckForDisabledConsuming(PaymentRequestHolder? request)
    {
        if ((request?.Payload as JObject)?["isDisabledConsume"] is not JValue { Value: bool isDisabled }) return;
        isConsumingDisabled = isDisabled;
        if (isDisabled) Log.Warning($"{request.ProductId} will not be consumed because isDisabledConsume == true");
    }

    PaymentRequestHolder? GetPendingRequest(string sku) => paymentRequestsInProgress.GetValueOrDefault(sku);

    void SetPending(string sku, bool isPending, string? error, PaymentRequestHolder? request = null)
    {
        bool wasAvailable = IsProductAvailableToPurchase(sku);
        if (isPending) paymentRequestsInProgress[sku] = request;
        else paymentRequestsInProgress.Remove(sku);
        if (IsProductAvailableToPurchase(sku) == wasAvailable) return;
        Log.Trace($"{Kind}.{nameof(ProductAvailableToPurchaseChanged)}: {sku}, {!isPending}, {error}");
        ProductAvailableToPurchaseChanged?.Invoke(sku, !isPending, error);
    }

    static void Fail(PaymentRequestHolder? request, string? reason) =>
        request?.Complete(PaymentResponseStatus.FAILED, new() { Message = reason });
}
