using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Payments;

/// <summary>A way to take money, as the game sees it. Its settings come from the session.</summary>
public interface IPaymentProvider
{
    int Id { get; }
    PaymentProviderType Provider { get; }
    string[]? Currencies { get; }
    string? DefaultCurrency { get; }
    string? Name { get; }
    string[]? SkuList { get; }
    string? ProductsPrefix { get; }
    /// <summary>Price tiers by currency.</summary>
    JObject? Products { get; }

    bool Initializing { get; }
    bool Initialized { get; }
    bool AuthorizedSuccess { get; }
    Result? LastInitResult { get; }

    event Action<ItemPurchaseSucceededData>? ItemPurchaseSucceeded;

    /// <summary>Returns at once; the request's callback gets the outcome.</summary>
    void Buy(PaymentRequest requestParams, CancellationToken token);
}
