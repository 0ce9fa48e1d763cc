/*
 * Carries the reply to the creation of a payment and, in the same object, how the purchase ended,
 * which PaymentRequestHolder.Complete writes into it.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Payments;

public enum PaymentResponseStatus
{
    SUCCESS = 0,
    CANCELLED = 1,
    DEFERRED = 2,
    FAILED = 3,
}

/// <summary>How a purchase ended.</summary>
public interface IPaymentResponse
{
    PaymentTransaction? Transaction { get; }
    PaymentResponseStatus Status { get; }
    /// <summary>
    /// Complete sets it for every status but SUCCESS, DEFERRED included, so judge the outcome by
    /// Status.
    /// </summary>
    ApiError? Error { get; set; }
}

/// <summary>The payment that the account service created, later with its outcome.</summary>
public sealed class PaymentResponse : ApiResponseBase, IPaymentResponse
{
    [JsonProperty("transaction")] public PaymentTransaction? Transaction { get; set; }
    [JsonProperty("provider_data")] public JToken? ProviderData { get; set; }
    [JsonProperty("application")] public PaymentResponseApplication? Application { get; set; }
    [JsonProperty("pay_service")] public PaymentResponseService? Service { get; set; }
    /// <summary>
    /// Not read from the reply. It begins as SUCCESS, the enum's zero, and means something only
    /// after Complete has run.
    /// </summary>
    [JsonIgnore] public PaymentResponseStatus Status { get; set; }
}

public sealed class PaymentResponseApplication
{
    [JsonProperty("id")] public int Id { get; set; }
}

public sealed class PaymentResponseService
{
    [JsonProperty("id")] public int Id { get; set; }
}
