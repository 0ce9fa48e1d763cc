using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Payments;

/// <summary>What somebody wants to buy.</summary>
public sealed class PaymentRequest
{
    public float Amount { get; set; }
    public string? Currency { get; set; }
    public string? Title { get; set; }
    public string? Descr { get; set; }
    public string? Image { get; set; }
    /// <summary>The caller's own data; it goes with the payment.</summary>
    public JToken? Payload { get; set; }
    public string? ProductId { get; set; }
    public Action<IPaymentResponse>? OnComplete { get; set; }
}
