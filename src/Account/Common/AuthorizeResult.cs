namespace Quillfen.Kinlay.Common;

public enum AuthorizeResultError
{
    Unknown = 0,
    PaymentInitFailed = 1,
}

/// <summary>Whether a session is in force, and whether it can sell anything.</summary>
public sealed class AuthorizeResult : Result
{
    public AuthorizeResultError ErrorType { get; set; }
    public bool PaymentDisabled { get; set; }
    public string? PaymentDisabledReason { get; set; }
}
