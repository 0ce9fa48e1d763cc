using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Accounts;

/// <summary>Says what can be bought for real money, to those who are signed in.</summary>
public sealed class PriceCatalogue(Sessions sessions)
{
    readonly string catalogue = new JObject { ["products"] = Products(), ["ident"] = "brindle" }.ToString(Formatting.None);

    [Serves("/social/payment/info")]
    public HttpResponse Show(HttpRequest request)
    {
        var query = HttpExtentions.ParseQueryString(request.Uri.Query, shouldDecode: true);
        if (sessions.FindSignIn(query.GetValueOrDefault("request_auth")) == null) return new(request, 403);
        return new(request, 200, HttpBody.Json(catalogue));
    }

    /// <summary>Each price is an item; a product's id and the price together are the item's name in the store.</summary>
    static JObject Products()
    {
        var content = (JObject)JObject.Parse(File.ReadAllText(Assets.PathOf("server.json")))["products"]!;
        return new(content.Properties().Where(product => product.Value is JArray).Select(product => new JProperty(product.Name, new JObject
        {
            ["id"] = product.Name,
            ["items"] = new JArray(product.Value.Select(price => new JObject { ["price"] = price, ["quantity"] = 1 })),
            ["base_price"] = product.Value.First,
            ["currency_step"] = .01,
            ["discount"] = 1,
        })));
    }
}
