using Newtonsoft.Json;

namespace Quillfen.Kinlay.Payments;

/// <summary>One payment at the account service, in the currency asked for and in that of the payment.</summary>
public sealed class PaymentTransaction
{
    [JsonProperty("id")] public int Id { get; set; }
    [JsonProperty("currency")] public string? RequestedCurrency { get; set; }
    [JsonProperty("amount")] public float RequestedAmount { get; set; }
    [JsonProperty("transaction_currency")] public string? TransactionCurrency { get; set; }
    [JsonProperty("transaction_amount")] public float TransactionAmount { get; set; }
    [JsonProperty("usd_amount")] public float UsdAmount { get; set; }
    [JsonProperty("ext_id")] public string? ExtId { get; set; }
}
