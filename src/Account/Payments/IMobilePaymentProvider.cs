using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>A payment provider that sells the products of a store.</summary>
public interface IMobilePaymentProvider
{
    /// <summary>A product, whether it can be bought now, and why not.</summary>
    event Action<string, bool, string?>? ProductAvailableToPurchaseChanged;

    MarloTask<RequestSKUResult> RequestSKU(string[] skus);
    bool IsProductAvailableToPurchase(string sku);
}

/// <summary>What the store says about products.</summary>
public sealed record RequestSKUResult(bool Success, ISKUInfo[]? SKUs, string? ErrorMessage = null);
