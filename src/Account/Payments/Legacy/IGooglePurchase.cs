namespace Quillfen.Kinlay.Payments.Legacy;

/// <summary>A purchase as the old billing plug-in reports it. Its properties travel under their own names.</summary>
public interface IGooglePurchase
{
    string? packageName { get; }
    string? orderId { get; }
    string productId { get; }
    string? developerPayload { get; }
    string? itemType { get; }
    long purchaseTime { get; }
    GooglePurchaseStateWrapper purchaseState { get; }
    string? purchaseToken { get; }
    string? signature { get; }
    string? originalJson { get; }
}

public enum GooglePurchaseStateWrapper
{
    Purchased = 0,
    Canceled = 1,
    Refunded = 2,
}
