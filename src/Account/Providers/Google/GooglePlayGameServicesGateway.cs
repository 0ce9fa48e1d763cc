/*
 * Adapts the games sign-in package to the gateway interface. InitPlatform configures the package
 * and Active then releases it for use; the other calls go through Instance, which throws until
 * Active has run. Results and callbacks pass through unchanged.
 */
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers.Practice;

namespace Quillfen.Kinlay.Providers.Google;

/// <inheritdoc cref="IGooglePlayGameServicesGateway"/>
public sealed class GooglePlayGameServicesGateway(PracticeGamesPlatform package) : IGooglePlayGameServicesGateway
{
    const string openId = "openid";

    PracticeGamesPlatform? active;

    /// <summary>
    /// Turns a call made too early into a clear exception instead of a null reference.
    /// </summary>
    PracticeGamesPlatform Instance => active ?? throw new InvalidOperationException("The sign-in package is not active");

    public void GetAnotherServerAuthCode(bool reAuthenticateIfNeeded, Action<string?> callback) => Instance.GetAnotherServerAuthCode(callback);
    public bool IsAuthenticated() => Instance.IsAuthenticated;
    public void Authenticate(SignInInteractivity signInInteractivity, Action<SignInStatus> callback) =>
        Instance.Authenticate(signInInteractivity, callback);
    public string? GetUserImageUrl() => Instance.UserImageUrl;
    public string? GetUserEmail() => Instance.UserEmail;
    public string? GetUserDisplayName() => Instance.UserDisplayName;
    public void SignOut() => Instance.SignOut();
    public void Active() => active = package;

    /// <summary>
    /// Works on the package itself and not on Instance, so it can run before Active.
    /// </summary>
    public void InitPlatform(GooglePlayInitAndLoginParams parameters)
    {
        package.DebugLogEnabled = Log.Settings.ShouldDebug;
        List<string> scopes = [];
        if (parameters.RequestProfile) scopes.Add("profile");
        if (parameters.RequestGender) scopes.Add("/auth/user.gender.read");
        // Drops "openid" from the extra scopes because it is added once at the end: with the
        // profile on and extras ["openid", "a"], the list is "profile", "a", "openid".
        scopes.AddRange((parameters.ExtraScopes ?? []).Where(scope => scope != openId));
        // Added whatever the parameters say, so the list is not empty. Email is not a scope here
        // but a separate flag below.
        scopes.Add(openId);
        package.Initialize(new(scopes, RequestIdToken: true, parameters.RequestEmail, parameters.EnableSaveGames, RequestServerAuthCode: true));
    }
}
