using System.Globalization;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Store;

/// <summary>Buys through the purchase package.</summary>
public sealed class EngineIapPaymentProvider : MobilePaymentProvider
{
    readonly IEngineIapGatewayAdapter gateway;
    readonly IEngineIapReceiptParser receiptParser;
    readonly Platform platform;

    public EngineIapPaymentProvider(
        PaymentCommonComponents components, IEngineIapGatewayAdapter gateway, IMockPaymentDialog mockDialog,
        MobilePaymentTimeSettings? timeSettings, IEngineEventsHandler? events, IKinlayTimer? timer,
        IEngineIapReceiptParser receiptParser, Platform platform) : base(components, mockDialog, timeSettings, events, timer)
    {
        this.gateway = gateway;
        this.receiptParser = receiptParser;
        this.platform = platform;
        gateway.OnPendingPurchase += GatewayOnPendingPurchase;
    }

    /// <summary>Does not wait for the store: one that fails to start is started again by the next question.</summary>
    protected override async MarloTask<Result> DoInit(PaymentInitParams? initParams)
    {
        var result = await base.DoInit(initParams);
        _ = gateway.Initialize(initParams?.PaymentInitSKU)
            .Done(start => Log.Trace(start.Success
                ? "EngineIAP initialized successfully"
                : $"Received error from EngineIAP: {start.ErrorMessage}. Will try initialize later"))
            .Fail(error => Log.Exception(error, "_gateway.Initialize caused exception"));
        return result;
    }

    protected override bool IsProductAvailableToPurchaseInternal(string sku) => gateway.IsProductAvailableToPurchase(sku);

    protected override void RequestUpdatePendingPurchases(bool shouldUpdateAllSku)
    {
        bool isIdle = PendingProducts.Count == 0 && !shouldUpdateAllSku;
        Log.Trace($"{Kind}.RequestUpdatePendingPurchases(){(isIdle ? " nothing to do. skip..." : "")}");
        if (CommonComponents.PlatformConfig.GetSkuNamespace(shouldReturnEmptyString: false) is { } space)
            SkuList = SkuList?.Where(sku => sku.StartsWith(space + ".", StringComparison.Ordinal)).ToArray();
        if (!isIdle) gateway.UpdatePending(shouldUpdateAllSku ? SkuList : [.. PendingProducts]);
    }

    protected override void RequestBuy(PaymentRequestHolder request) =>
        gateway.Buy(request.ProductId!, PayloadOf(request.Response))
            .Done(result => NativeResponsePurchase(result.Data?.Id ?? request.ProductId, result.Data, ToStatus(result), result.ErrorMessage))
            .Fail(error =>
            {
                Log.Exception(error, "_gateway.Buy caused exception");
                NativeResponsePurchase(request.ProductId, null, PaymentResponseStatus.FAILED, "got exception when called _gateway.Buy");
            });

    protected override void RequestGetProductData(string[] skus) =>
        gateway.GetProductData(skus)
            .Done(result => NativeResponseProductData([.. result.SKUs ?? []], result.Success, result.ErrorMessage))
            .Fail(error =>
            {
                Log.Exception(error, "_gateway.GetProductData caused exception");
                NativeResponseProductData(null, false, "got exception when called _gateway.GetProductData");
            });

    protected override void RequestConsume(string? productId, string? responseTransactionId)
    {
        if (productId == null)
        {
            Log.Error("Can't consume product due to productId is null");
            return;
        }
        gateway.Consume(productId, responseTransactionId);
        NativeResponseConsumeFinished(true, null, consumeInProcess: false);
    }

    protected override JObject RequestFillPaymentUpdateBody(object purchase) =>
        receiptParser.Parse(((EngineIapProduct)purchase).PurchaseReceipt) ?? throw new NotSupportedException("The receipt was not read");

    protected override bool ArePayloadsOfReceiptsEquals(JObject? receipt1, JObject? receipt2)
    {
        if (platform is not (Platform.ANDROID or Platform.IOS))
        {
            Log.Error($"{Kind}.{nameof(ArePayloadsOfReceiptsEquals)} is not supported at platform {platform}");
            return false;
        }
        string path = platform == Platform.ANDROID ? "purchase.originalJson" : "receipt_data";
        if ((string?)receipt1?.SelectToken(path) is { } first && (string?)receipt2?.SelectToken(path) is { } second) return first == second;
        Log.Warning($"{Kind}.ArePayloadsOfReceiptsEquals() can't parse purchase receipts. That function will always return false");
        return false;
    }

    protected override ItemPurchaseSucceededData? GetPurchaseData(string productId) =>
        base.GetPurchaseData(productId) ?? gateway.GetSkuInfo([productId]).Select(PurchaseDataOf).FirstOrDefault();

    /// <summary>What the store puts into the receipt, so that the account service finds its payment again.</summary>
    string? PayloadOf(PaymentResponse? response) => platform switch
    {
        Platform.ANDROID => response?.Transaction?.Id.ToString(CultureInfo.InvariantCulture)
            ?? throw new InvalidOperationException("The payment has no transaction"),
        Platform.IOS => (string?)(response?.ProviderData as JObject)?["app_account_token"],
        _ => throw new NotSupportedException($"{Kind} should be used just at android/ios platforms"),
    };

    void GatewayOnPendingPurchase(Result<EngineIapProduct> result)
    {
        Log.Warning($"GatewayOnPendingPurchase. Result: {result}");
        NativeResponsePurchase(result.Data?.Id, result.Data, ToStatus(result), result.ErrorMessage);
    }

    static PaymentResponseStatus ToStatus(Result<EngineIapProduct> result) => result switch
    {
        { Data.IsDeferred: true } => PaymentResponseStatus.DEFERRED,
        { Cancelled: true } => PaymentResponseStatus.CANCELLED,
        { Success: false } => PaymentResponseStatus.FAILED,
        _ => PaymentResponseStatus.SUCCESS,
    };
}
