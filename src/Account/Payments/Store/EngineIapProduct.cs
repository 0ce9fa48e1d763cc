namespace Quillfen.Kinlay.Payments.Store;

/// <summary>A product of the store, as a rule with a purchase.</summary>
public sealed class EngineIapProduct
{
    /// <summary>The purchase package's own record; only the gateway looks into it.</summary>
    public object? Product { get; set; }
    /// <summary>Never to be logged.</summary>
    public string? PurchaseReceipt { get; set; }
    public string Id { get; set; } = "";
    /// <summary>The store's order id; null without a receipt that can be read.</summary>
    public string? TransactionId { get; set; }
    /// <summary>The store has not been paid yet.</summary>
    public bool IsDeferred { get; set; }
}
