namespace Quillfen.Kinlay.Payments;

public enum SKUType
{
    INAPP = 0,
    SUBSCRIPTION = 1,
}

/// <summary>A store's description of one of its products.</summary>
public interface ISKUInfo
{
    string? title { get; }
    /// <summary>As the store writes it.</summary>
    string? price { get; }
    SKUType type { get; }
    string? description { get; }
    string productId { get; }
    string? priceCurrencyCode { get; }
    /// <summary>In millionths of the currency's unit.</summary>
    long priceAmountMicros { get; }
}
