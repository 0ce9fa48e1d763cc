using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Store;

/// <summary>The store as tasks. It is started when it is needed.</summary>
public interface IEngineIapGatewayAdapter
{
    /// <summary>A purchase that nobody awaits: one of an earlier run, or a deferred one that is paid now.</summary>
    event Action<Result<EngineIapProduct>>? OnPendingPurchase;
    event Action? OnReady;

    bool IsReady { get; }

    /// <summary>Fetches these and all known products, so that unconfirmed purchases are delivered again.</summary>
    void UpdatePending(string[]? sku);
    IMarloTask<Result> Initialize(string[]? sku);
    IMarloTask<Result<EngineIapProduct>> Buy(string productId, string? payload);

    /// <summary>A product that the store does not sell is simply absent.</summary>
    IMarloTask<RequestSKUResult> GetProductData(string[]? sku);
    bool IsProductAvailableToPurchase(string id);
    void Consume(string? productID, string? transactionId);
    ISKUInfo[] GetSkuInfo(string[]? productIds);
}
