using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Backend;

/// <summary>All that the project sells for real money.</summary>
public sealed class PaymentData
{
    /// <summary>By their ids, in the backend's order.</summary>
    public Dictionary<string, MarloPaymentProduct>? Products { get; set; }
    public string? Ident { get; set; }
    public JObject? Extra { get; set; }
}
