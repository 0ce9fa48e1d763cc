/*
 * Holds what a Google login should ask for, and is read both by the browser provider, through
 * ToScopesArray, and by the games package gateway.
 */
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers.Google;

public sealed class GooglePlayInitAndLoginParams(LoginType loginType) : InitAndLoginParams(ProviderType.Google, loginType)
{
    public bool EnableSaveGames { get; set; }
    public bool RequestProfile { get; set; } = true;
    public bool RequestEmail { get; set; }
    public bool RequestGender { get; set; }
    public string[]? ExtraScopes { get; set; }

    /// <summary>Null when nothing is asked for.</summary>
    public string[]? ToScopesArray()
    {
        // Extras come first and duplicates stay: extras ["a"] with profile and email give ["a",
        // "profile", "email"].
        List<string> scopes = [.. ExtraScopes ?? []];
        if (RequestProfile) scopes.Add("profile");
        if (RequestEmail) scopes.Add("email");
        if (RequestGender) scopes.Add("user.gender.read");
        return scopes.Count > 0 ? [.. scopes] : null;
    }
}
