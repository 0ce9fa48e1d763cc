/*
 * Carries the choices for one Apple login: the options and an optional callback for revoked
 * credentials, both fixed at construction, beside the login type handed to the base.
 */
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers.Practice;

namespace Quillfen.Kinlay.Providers.Apple;

public sealed class AppleIDProviderInitAndLoginParams(LoginOptions loginOptions, Action<string>? credentialsRevokedCallback, LoginType loginType)
    : InitAndLoginParams(ProviderType.AppleID, loginType)
{
    /// <summary>
    /// Leaves the callback null, so a revocation is not reported through parameters made this way.
    /// </summary>
    public AppleIDProviderInitAndLoginParams(LoginOptions loginOptions, LoginType loginType = LoginType.Common) : this(loginOptions, null, loginType) { }

    public static bool IsCurrentDeviceSupported => PracticeIdManager.IsSupported;

    public LoginOptions LoginOptions { get; } = loginOptions;
    /// <summary>Hears that the system has revoked the credentials of a player who is logged in.</summary>
    public Action<string>? CredentialsRevokedCallback { get; } = credentialsRevokedCallback;

    /// <summary>
    /// Maps one option to its scope name: IncludeEmail gives "email", and None gives null, meaning
    /// no scope.
    /// </summary>
    public string? ScopeAsString() => LoginOptions switch
    {
        LoginOptions.IncludeFullName => "name",
        LoginOptions.IncludeEmail => "email",
        _ => null,
    };
}
