/*
 * Runs the Google sign-in page and returns an access token directly, with no code to exchange. The
 * constructor settles the controller, CreateOAuthSettings describes the page, and Read turns the
 * grant into a Result. GoogleDesktopProvider drives it through IGooglePlayDesktopGateway.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.OAuth;

namespace Quillfen.Kinlay.Providers.Google;

public interface IGooglePlayDesktopGateway : IProviderGateway
{
    void Login(Action<Result>? onLogin, string?[]? scopes, CancellationToken token);
    void Logout();
    void Init(Action<Result>? onInit);
}

/// <summary>Gets an access token from the sign-in page, in the player's browser unless another controller is given.</summary>
public sealed class GoogleDesktopGateway : OAuthGateway, IGooglePlayDesktopGateway
{
    public const string AUTH_URI = "/o/oauth2/v2/auth";

    /// <summary>
    /// A given controller wins; otherwise one is made that listens on Port, the same port that the
    /// State below carries.
    /// </summary>
    public GoogleDesktopGateway(string? appId, IOAuthController? oAuth, bool isDev, IUrlOpener? urlOpener = null) : base(appId, isDev) =>
        Controller = oAuth ?? new LocalhostOAuthController(new(Port), urlOpener: urlOpener);

    protected override IOAuthController Controller { get; }
    protected override string MissingClientIdMessage => "Client Id is not set for Google provider in KinlaySettings -> Google";

    public override OAuthConnectionSettings CreateOAuthSettings(string?[]? scopes) => new()
    {
        AppId = AppId,
        RedirectUrl = OAuthUtilities.GetOAuthRedirectUri(IsDev, sandbox: null, isUsingPostFormProxy: false),
        ResponseType = OAuthResponseType.Token,
        AuthorizationUrl = PageAt(AUTH_URI),
        State = OAuthUtilities.OAuthRedirectLocalhostState(Port),
        Permissions = scopes,
    };

    /// <summary>
    /// Accepts a non-empty token only; a missing grant, a null token and an empty one give the same
    /// error.
    /// </summary>
    protected override Result Read(OAuthTokenData? granted) => granted?.AuthorizationToken is { Length: > 0 } token
        ? Result.SuccessResult(new JObject { ["access_token"] = token })
        : Result.ErrorResult("Token is null");
}
