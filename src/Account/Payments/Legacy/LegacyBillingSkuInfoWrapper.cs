/*
 * Holds the data of a BillingSku under the property names that ISKUInfo prescribes, filled in one
 * go by CreateWrapper.
 */
using Quillfen.Kinlay.Payments.Practice;

namespace Quillfen.Kinlay.Payments.Legacy;

public sealed class LegacyBillingSkuInfoWrapper : ISKUInfo
{
    string? text;

    public string? title { get; set; }
    public string? price { get; set; }
    public SKUType type { get; set; }
    public string? description { get; set; }
    public string productId { get; set; } = "";
    public string? priceCurrencyCode { get; set; }
    public long priceAmountMicros { get; set; }

    /// <summary>
    /// Only the exact text "inapp" gives INAPP; anything else, also "INAPP" or null, becomes
    /// SUBSCRIPTION.
    /// </summary>
    public static LegacyBillingSkuInfoWrapper CreateWrapper(BillingSku sku) => new()
    {
        title = sku.Title,
        price = sku.Price,
        type = sku.Type == "inapp" ? SKUType.INAPP : SKUType.SUBSCRIPTION,
        description = sku.Description,
        productId = sku.ProductId,
        priceCurrencyCode = sku.CurrencyCode,
        priceAmountMicros = sku.PriceMicros,
        text = sku.ToString(),
    };

    /// <summary>
    /// An object that was not made by CreateWrapper has no text and shows its type name instead.
    /// </summary>
    public override string? ToString() => text ?? base.ToString();
}
