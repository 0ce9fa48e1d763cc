using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Backend;

/// <summary>All that the project sells for real money.</summary>
public interface IPaymentData
{
    string? Ident { get; set; }
    JObject? Extra { get; set; }

    /// <summary>In the backend's order; null when it has sent none.</summary>
    MarloPaymentProduct[]? GetProducts();
}

public sealed class PaymentData : IPaymentData
{
    /// <summary>By their ids.</summary>
    public Dictionary<string, MarloPaymentProduct>? Products { get; set; }
    public string? Ident { get; set; }
    public JObject? Extra { get; set; }

    public MarloPaymentProduct[]? GetProducts() => Products?.Values.ToArray();
}
