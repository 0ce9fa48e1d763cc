using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Backend;

/// <summary>All that the project sells for real money.</summary>
public interface IPaymentData<out TProduct, out TItem> where TProduct : IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem
{
    string? Ident { get; set; }
    JObject? Extra { get; set; }

    /// <summary>In the backend's order; null when it has sent none.</summary>
    TProduct[]? GetProducts();
}

public sealed class PaymentData<TProduct, TItem> : IPaymentData<TProduct, TItem>
    where TProduct : IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem
{
    /// <summary>By their ids.</summary>
    public Dictionary<string, TProduct>? Products { get; set; }
    public string? Ident { get; set; }
    public JObject? Extra { get; set; }

    public TProduct[]? GetProducts() => Products?.Values.ToArray();
}
