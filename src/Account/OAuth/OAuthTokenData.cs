using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.OAuth;

/// <summary>What a sign-in page granted. All of it is secret: never log it.</summary>
public sealed class OAuthTokenData
{
    public string? AuthorizationCode { get; set; }
    public string? AuthorizationToken { get; set; }
    public string? SecretKey { get; set; }
    public string? RefreshToken { get; set; }
    public int ExpiresIn { get; set; } = -1;
    public string? UserId { get; set; }
    public DateTime TimeStart { get; set; }
    public string? TokenType { get; set; }
    public string? RawResponseString { get; set; }

    public override string ToString() => Tools.JSONSerialize(this)!;
}
