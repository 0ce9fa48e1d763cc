using Newtonsoft.Json;
using Quillfen.Kinlay.Api;

namespace Quillfen.Kinlay.Payments;

/// <summary>What the account service says about one purchase whose receipt it was shown.</summary>
public sealed class PaymentUpdateResponse : ApiResponseBase
{
    public const int Accepted = 1;

    /// <summary>The store's id of the purchase.</summary>
    [JsonProperty("transactionId")] public string? TransactionId { get; set; }
    [JsonProperty("result")] public int Result { get; set; }
    [JsonProperty("fake")] public bool Fake { get; set; }
    /// <summary>It cannot be finished now: the receipt has to be sent again later.</summary>
    [JsonProperty("recoverable")] public bool Recoverable { get; set; }
    [JsonProperty("msg")] public string? ErrorMessage { get; set; }
    [JsonProperty("productId")] public string? ProductId { get; set; }
}
