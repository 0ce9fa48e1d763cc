namespace Quillfen.Kinlay.Payments.Practice;

/// <summary>The purchase package's record of a product, with its unconfirmed purchase if there is one.</summary>
/// <param name="details">Null for a product that the store does not sell.</param>
public sealed class StoreProduct(string id, PracticeProduct? details, StoreProductType type = StoreProductType.Consumable)
{
    public string Id => id;
    public StoreProductType Type => type;
    public PracticeProduct? Details => details;
    public bool IsAvailableToPurchase => details != null;

    public string? TransactionId { get; set; }
    /// <summary>Never to be logged.</summary>
    public string? Receipt { get; set; }
}

public enum StoreProductType
{
    Consumable,
    Subscription,
}
