using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Payments;

/// <summary>Prices that the payment service lists by tiers instead of products.</summary>
public static class PaymentUtils
{
    /// <param name="converter">Makes the description from the product's id and its price, as text and number.</param>
    public static RequestSKUResult GetSkuArrayFromProducts(
        string[]? skus, JObject? products, string currency, Func<string, string, double, ISKUInfo?> converter)
    {
        if (skus is not { Length: > 0 }) return new(true, []);
        if (products?[currency] is not JObject tiers) return new(false, [], "Check your payment service config. No tiers for " + currency);
        return new(true, [.. skus.Distinct().Select(Describe).OfType<ISKUInfo>()]);

        ISKUInfo? Describe(string sku)
        {
            if ((string?)tiers[SkuToTier(sku)] is not { } text) return null;
            bool isNumber = double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out double price);
            return isNumber ? converter(sku, text, price) : null;
        }
    }

    public static string SkuToTier(string sku) => "tier." + sku[(sku.LastIndexOf('.') + 1)..];
}
