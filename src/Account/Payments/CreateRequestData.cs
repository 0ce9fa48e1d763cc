using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Payments;

/// <summary>The body of "/api/payment/create".</summary>
public sealed class CreateRequestData
{
    [JsonProperty("amount")] public float Amount { get; set; }
    [JsonProperty("currency")] public string? Currency { get; set; }
    [JsonProperty("payload")] public JToken? Payload { get; set; }
    [JsonProperty("pay_service_id")] public int PayServiceId { get; set; }
    [JsonProperty("data")] public JObject? Data { get; set; }
}
