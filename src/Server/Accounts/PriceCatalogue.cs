using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Server.Content;
using Server.Host;

namespace Server.Accounts;

/// <summary>
/// Says what can be bought for real money, and where, to those who are signed in.
/// Each price of a product is an item; the two together are the item's id in the store.
/// </summary>
public sealed class PriceCatalogue(Sessions sessions, GameContent content)
{
    public const int ServiceId = 1;

    readonly string currency = content.Section<string>("products/currency");
    readonly Dictionary<string, double[]> prices = content.Section<JObject>("products").Properties()
        .Where(product => product.Value is JArray)
        .ToDictionary(product => product.Name, product => product.Value.ToObject<double[]>()!);

    [Serves("/social/payment/info")]
    public HttpResponse Show(HttpRequest request)
    {
        var query = HttpExtentions.ParseQueryString(request.Uri.Query, shouldDecode: true);
        if (sessions.FindSignIn(query.GetValueOrDefault("request_auth")) == null) return new(request, 403);
        var catalogue = new JObject { ["products"] = new JObject(prices.Keys.Select(DescribeProduct)), ["ident"] = "brindle" };
        return new(request, 200, HttpBody.Json(catalogue.ToString(Formatting.None)));
    }

    /// <summary>The store, as a session names it.</summary>
    public JObject DescribeService() => new()
    {
        ["id"] = ServiceId,
        ["pay_provider"] = (int)PaymentProviderType.GoogleIABv2,
        ["name"] = "practice",
        ["currencies"] = new JArray(currency),
        ["default_currency"] = currency,
        ["products_prefix"] = "",
        ["sku_list"] = new JArray(
            from product in prices
            from price in product.Value
            select string.Create(CultureInfo.InvariantCulture, $"{product.Key}.{price}")),
    };

    JProperty DescribeProduct(string name) => new(name, new JObject
    {
        ["id"] = name,
        ["items"] = new JArray(prices[name].Select(price => new JObject { ["price"] = price, ["quantity"] = 1 })),
        ["base_price"] = prices[name][0],
        ["currency_step"] = .01,
        ["discount"] = 1,
    });
}
