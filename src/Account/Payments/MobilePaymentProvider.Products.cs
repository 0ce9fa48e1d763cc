using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

// What the store says about its products. It is asked one question at a time, and none during a purchase or a consume.
public abstract partial class MobilePaymentProvider
{
    readonly Dictionary<string, ISKUInfo> skuCache = [];
    readonly Queue<SKUCallback> skuCallbacks = [];
    bool skuRequestInProgress;

    public async MarloTask<RequestSKUResult> RequestSKU(string[] skus)
    {
        if (!Initialized) return new(false, null, $"{Kind} was not initialized");
        if (!LastInitResult!.Success) return new(false, null, $"Init of the {Kind} failed with reason: {LastInitResult.ErrorMessage}");
        RequestSKUInternal(skus ?? [], MarloTasksUtilities.GetCallbackTask<RequestSKUResult>(out var answer));
        return await answer;
    }

    /// <summary>Asks the store and answers with exactly one <see cref="NativeResponseProductData"/>, also on failure.</summary>
    protected abstract void RequestGetProductData(string[] skus);

    /// <summary>What to announce when the product was bought; null when its price is not known.</summary>
    protected virtual ItemPurchaseSucceededData? GetPurchaseData(string productId) =>
        skuCache.TryGetValue(productId, out var info) ? PurchaseDataOf(info) : null;

    protected static ItemPurchaseSucceededData PurchaseDataOf(ISKUInfo info) =>
        new(info.productId, info.priceCurrencyCode, (double)Math.Round(info.priceAmountMicros / 1_000_000m, 2));

    /// <summary>Puts a question into the queue as it is, past the cache.</summary>
    protected void EnqueueSkuRequest(SKUCallback request)
    {
        skuCallbacks.Enqueue(request);
        CheckForRequestSkuQueue();
    }

    /// <summary>The answer belongs to the oldest question, whatever products it names.</summary>
    protected void NativeResponseProductData(List<ISKUInfo>? skus, bool success, string? error)
    {
        skus ??= [];
        Log.Trace($"{Kind}.ResponseProductData(); success: {success}, skus: {skus.Count}");
        skuRequestInProgress = false;
        if (success)
            foreach (var info in skus) skuCache[info.productId] = info;
        if (skuCallbacks.TryDequeue(out var request))
        {
            var all = skus.Concat(request.CachedSkus).DistinctBy(info => info.productId).OrderBy(info => info.priceAmountMicros);
            request.Callback?.Invoke(new(success, [.. all], error));
        }
        CheckForRequestSkuQueue();
    }

    void RequestSKUInternal(string[] skus, Action<RequestSKUResult> callback)
    {
        Log.Trace($"{Kind}.RequestSKU({string.Join(',', skus)})");
        string[] wanted = [.. skus.Distinct().Order()];
        ISKUInfo[] cached = [.. wanted.Select(skuCache.GetValueOrDefault).OfType<ISKUInfo>()];
        if (cached.Length < wanted.Length)
        {
            EnqueueSkuRequest(new(callback, [.. wanted.Where(sku => !skuCache.ContainsKey(sku))], cached));
            return;
        }
        if (wanted.Length > 0) Log.Trace($"{Kind}.RequestSKU returning all from cache");
        callback(new(true, cached));
    }

    void CheckForRequestSkuQueue()
    {
        if (!skuCallbacks.TryPeek(out var next))
        {
            Log.Trace($"{Kind}.CheckForRequestSkuQueue. Queue is empty");
            return;
        }
        if (FindQueueObstacle() is { } obstacle)
        {
            Log.Trace($"{Kind}.CheckForRequestSkuQueue. Waiting ({obstacle})");
            return;
        }
        Log.Trace($"{Kind}.CheckForRequestSkuQueue. Requesting...");
        skuRequestInProgress = true;
        RequestGetProductData(next.Skus);
    }

    string? FindQueueObstacle()
    {
        if (skuRequestInProgress) return $"skuRequestInProgress; queue len={skuCallbacks.Count}";
        if (consumeInProgress) return "consumeInProgress";
        return buyInProgress ? "buyInProgress" : null;
    }

    void OnItemPurchaseSucceeded(string? productId)
    {
        if (productId != null && GetPurchaseData(productId) is { } data) OnItemPurchaseSucceeded(data);
    }

    /// <param name="Skus">The products that the store has yet to describe.</param>
    protected sealed record SKUCallback(Action<RequestSKUResult>? Callback, string[] Skus, ISKUInfo[] CachedSkus);
}
