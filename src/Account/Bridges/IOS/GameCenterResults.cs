namespace Quillfen.Kinlay.Engine.IOS;

public sealed class GameCenter_LoginStringResult
{
    public const string
        LOGIN_RESULT_SUCCESS = "success", LOGIN_RESULT_FAILED = "failed", LOGIN_RESULT_CANCELED = "canceled", LOGIN_RESULT_GC_DISABLED = "disabled";

    public string? Result { get; set; }
}

public sealed class GameCenter_GenerateVerificationSignatureResult
{
    public string? PublicKeyUrl { get; set; }
    public string? Signature { get; set; }
    public string? Salt { get; set; }
    public string? PlayerId { get; set; }
    public string? Alias { get; set; }
    public string? DisplayName { get; set; }
    public ulong Timestamp { get; set; }
    /// <summary>Null on success.</summary>
    public string? Error { get; set; }
}
