namespace Quillfen.Kinlay.OAuth;

public enum OAuthResponseType
{
    Any = 0,
    Token = 1,
    Code = 2,
}

/// <summary>One sign-in page and what it is asked for.</summary>
public sealed class OAuthConnectionSettings
{
    public string? AuthorizationUrl { get; set; }
    public string? RedirectUrl { get; set; }
    public string? AppId { get; set; }
    public string? State { get; set; }
    public OAuthResponseType ResponseType { get; set; }
    public string?[]? Permissions { get; set; }
    public string[]? CloseUrls { get; set; }
    public Dictionary<string, string>? AdditionalQueryData { get; set; }

    internal OAuthConnectionSettings Clone() => (OAuthConnectionSettings)MemberwiseClone();
}
