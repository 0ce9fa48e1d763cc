using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.OAuth;

/// <summary>Reads what a sign-in page has answered.</summary>
public interface IOAuthResultParser
{
    Result<OAuthTokenData> GetOAuthResult(string response, OAuthResponseType responseType);

    internal static string Describe(string error, string? description)
    {
        string text = description == null ? $"Got oauth error: {error}" : $"Got oauth error: {error}: {description}";
        return error.Contains("unauthorized_client") ? text + "; If you are using test application be sure the user is added to testers" : text;
    }
}
