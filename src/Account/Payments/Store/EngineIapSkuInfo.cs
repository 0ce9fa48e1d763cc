namespace Quillfen.Kinlay.Payments.Store;

public sealed class EngineIapSkuInfo : ISKUInfo
{
    public string? title { get; set; }
    public string? price { get; set; }
    public SKUType type { get; set; }
    public string? description { get; set; }
    public string productId { get; set; } = "";
    public string? priceCurrencyCode { get; set; }
    public long priceAmountMicros { get; set; }

    public override string ToString() => $"{productId}: {price} {priceCurrencyCode}";
}
