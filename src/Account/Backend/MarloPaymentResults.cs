using Quillfen.Kinlay.Payments;

namespace Quillfen.Kinlay.Backend;

/// <summary>How loading the catalogue ended.</summary>
public sealed record LoadInfoResult
{
    public bool Success { get; init; }
    public string? ErrorText { get; init; }
    /// <summary>The prices are those of the store.</summary>
    public bool LocalCurrencyAppliedSuccessfully { get; init; }
    /// <summary>What the catalogue offers but the store does not know; null when it knows all.</summary>
    public string[]? MissingSKUs { get; init; }
}

/// <summary>How one purchase ended.</summary>
public sealed record BuyResult(IPaymentResponse? Response)
{
    public bool Success => Response is { Status: PaymentResponseStatus.SUCCESS };
    public string? ErrorText => Response?.Error?.Message;
}

public sealed class MarloPaymentException(string? message = null, Exception? inner = null) : Exception(message, inner);
