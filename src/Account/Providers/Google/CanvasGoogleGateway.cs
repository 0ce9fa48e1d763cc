/*
 * Stands in for the games package on a web page: the two start-up calls do nothing, so
 * initialization passes, and the remaining calls throw NotImplementedException.
 */
namespace Quillfen.Kinlay.Providers.Google;

/// <summary>A web page has no games sign-in package: it starts, and can do nothing else.</summary>
public sealed class CanvasGoogleGateway : IGooglePlayGameServicesGateway
{
    /// <summary>
    /// Must stay harmless together with InitPlatform, because GooglePlayGameServicesProvider calls
    /// both in DoInit before any login.
    /// </summary>
    public void Active() { }
    public void InitPlatform(GooglePlayInitAndLoginParams parameters) { }

    public void GetAnotherServerAuthCode(bool reAuthenticateIfNeeded, Action<string?> callback) => throw new NotImplementedException();
    /// <summary>
    /// A normal provider login asks this first, so it ends here with the exception and not with a
    /// failed result.
    /// </summary>
    public bool IsAuthenticated() => throw new NotImplementedException();
    public void Authenticate(SignInInteractivity signInInteractivity, Action<SignInStatus> callback) => throw new NotImplementedException();
    public string? GetUserImageUrl() => throw new NotImplementedException();
    public string? GetUserEmail() => throw new NotImplementedException();
    public string? GetUserDisplayName() => throw new NotImplementedException();
    public void SignOut() => throw new NotImplementedException();
}
