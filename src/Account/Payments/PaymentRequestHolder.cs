using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Payments;

/// <summary>One purchase on its way.</summary>
public sealed class PaymentRequestHolder(PaymentRequest request)
{
    public PaymentRequestHolder() : this(new()) { }

    /// <summary>The purchase has ended, or will end later without the buyer.</summary>
    public event Action<IPaymentResponse>? OnComplete = request.OnComplete;

    public string? Title { get; } = request.Title;
    public string? Descr { get; } = request.Descr;
    public string? Currency { get; } = request.Currency;
    public float Amount { get; } = request.Amount;
    public Uri? Image { get; } = ParseImageUri(request.Image);
    public JToken? Payload { get; } = request.Payload;
    public string? ProductId { get; } = request.ProductId;
    /// <summary>Null until the account service has created the payment.</summary>
    public PaymentResponse? Response { get; set; }

    public PaymentCommonComponents? PaymentCommonComponents { get; set; }
    public bool IsCompleted { get; private set; }

    /// <summary>A text that is no absolute address is taken for one without a scheme.</summary>
    public static string FormatImageUri(string uri) => TryParse(uri)?.AbsoluteUri ?? "//" + uri.TrimStart('/');

    public void Complete(PaymentResponseStatus status, ApiError? error = null)
    {
        IsCompleted = true;
        Response ??= new();
        Response.Status = status;
        if (status != PaymentResponseStatus.SUCCESS) Response.Error = error ?? ApiError.FromMessage("unknown error");
        Log.Trace($"{nameof(PaymentRequestHolder)}.Complete with status {status} {Response.Error}");
        OnComplete?.Invoke(Response);
    }

    static Uri? ParseImageUri(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        if (TryParse(text) is { } uri) return uri;
        Log.Exception(new UriFormatException("Unable to cast image URI " + text));
        return null;
    }

    /// <summary>On Unix a text that begins with a slash would pass for a file's address.</summary>
    static Uri? TryParse(string text) => !text.StartsWith('/') && Uri.TryCreate(text, UriKind.Absolute, out var uri) ? uri : null;
}
