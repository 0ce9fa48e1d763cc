using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Payments;

/// <param name="LocalPrice">In units of the currency.</param>
public sealed record ItemPurchaseSucceededData(string? ProductId, string? CurrencyId, double LocalPrice)
{
    public PaymentProviderType ProviderType { get; init; }
}
