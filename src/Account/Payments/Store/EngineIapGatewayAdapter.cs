using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Store;

/// <summary>
/// Lets the store do one purchase at a time, and sorts its reports into the answer to that purchase and all others.
/// The start of the store and its fetches are in the file Fetch.
/// </summary>
public sealed partial class EngineIapGatewayAdapter : IEngineIapGatewayAdapter
{
    const string name = nameof(EngineIapGatewayAdapter);
    static readonly string qualifiedName = typeof(EngineIapGatewayAdapter).FullName!;
    static readonly TimeSpan longestFetch = TimeSpan.FromSeconds(10);

    readonly IEngineIapGateway gateway;
    /// <summary>From the call on, also while the purchase still waits for a fetch.</summary>
    bool isBuying;
    /// <summary>The purchase whose report the store owes.</summary>
    AwaitedPurchase? awaited;

    public EngineIapGatewayAdapter(IEngineIapGateway gateway)
    {
        this.gateway = gateway;
        gateway.OnInitializedSuccess += GatewayOnInitializedSuccess;
        gateway.OnInitializeFailed += GatewayOnInitializeFailed;
        gateway.OnPurchaseCompleted += GatewayOnPurchaseCompleted;
        gateway.OnPurchaseError += GatewayOnPurchaseError;
        gateway.OnDeferredPurchase += GatewayOnDeferredPurchase;
    }

    public event Action<Result<EngineIapProduct>>? OnPendingPurchase;

    public bool IsProductAvailableToPurchase(string id) => gateway.IsProductAvailableToPurchase(id);
    public ISKUInfo[] GetSkuInfo(string[]? productIds) => gateway.GetAllSku(productIds);

    public async IMarloTask<Result<EngineIapProduct>> Buy(string productId, string? payload)
    {
        Log.Trace($"{name} Buy({productId})");
        if (isBuying) return Result<EngineIapProduct>.ErrorResult("Another purchase is in progress");
        isBuying = true;
        try
        {
            if (IsFetching)
            {
                Log.Trace($"{name}  Buy({productId}): Fetch in progress detected; waiting...");
                await fetchTask.OrTimeout(longestFetch);
            }
            Log.Trace($"{name}  Buy({productId}): ensure sku exists...");
            if (await GetProductData([productId]) is { Success: false } unknown) return Result<EngineIapProduct>.ErrorResult(unknown.ErrorMessage);
            if (gateway.GetProduct(productId) is { } product) return await Purchase(product, payload);
            return Result<EngineIapProduct>.ErrorResult("Unable to find product with ID " + productId);
        }
        finally
        {
            isBuying = false;
        }
    }

    public void Consume(string? productID, string? transactionId)
    {
        if (string.IsNullOrEmpty(productID))
        {
            Log.Error($"{qualifiedName} productID is null");
            return;
        }
        if (gateway.GetProduct(productID) is not { } product)
        {
            Log.Error($"{qualifiedName} can't find product with id {productID}");
            return;
        }
        if (string.IsNullOrEmpty(product.TransactionId))
        {
            Log.Warning($"Can't consume ${productID} due to empty transactionId");
            return;
        }
        if (product.TransactionId != transactionId)
            Log.Error($"TranscationId of product {productID} is not equal with transactionid received from server. Product will be consumed anyway");
        gateway.ConfirmPurchase(product);
    }

    async MarloTask<Result<EngineIapProduct>> Purchase(EngineIapProduct product, string? payload)
    {
        var purchase = new AwaitedPurchase(product.Id, new());
        awaited = purchase;
        try
        {
            gateway.Purchase(product, payload);
        }
        catch (Exception error)
        {
            awaited = null;
            return Result<EngineIapProduct>.ErrorResult(error.Message, data: new JArray(error.ToString()));
        }
        return await purchase.Report.ResultTask;
    }

    void GatewayOnPurchaseCompleted(EngineIapProduct product)
    {
        Log.Warning($"{name} GatewayOnPurchaseCompleted({product.Id}{(product.IsDeferred ? ", Deferred!" : "")})");
        InvokePurchaseEvent(new() { Success = true, Data = product });
    }

    void GatewayOnPurchaseError(EngineIapProduct product, bool cancelled, string error)
    {
        Log.Trace($"{name} GatewayOnOnPurchaseError({product.Id}, {(cancelled ? "canceled" : error)})");
        InvokePurchaseEvent(new() { Cancelled = cancelled, ErrorMessage = error, Data = product });
    }

    void GatewayOnDeferredPurchase(EngineIapProduct product)
    {
        Log.Trace($"{name} GatewayOnDeferredPurchase({product.Id})");
        InvokePurchaseEvent(new() { Data = product });
    }

    void InvokePurchaseEvent(Result<EngineIapProduct> result)
    {
        var product = result.Data!;
        Log.Trace($"{name} InvokePurchaseEvent({product.Id}, isDeferred = {product.IsDeferred})");
        if (awaited is not { } purchase || purchase.ProductId != product.Id)
        {
            OnPendingPurchase?.Invoke(result);
            return;
        }
        awaited = null;
        purchase.Report.SetValue(result);
    }

    sealed record AwaitedPurchase(string ProductId, MarloTaskCompletionSource<Result<EngineIapProduct>> Report);
}
