/*
 * Runs the Apple sign-in page through an OAuth controller and turns its answer into a Result with
 * a code. The constructor fixes the platform and takes the given controller or makes one, and that
 * platform then shapes the page settings and the data that Read returns. Browser and web view
 * differ in how the page hands control back: a localhost state for the first, a closing address
 * for the second.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.WebView;

namespace Quillfen.Kinlay.Providers.Apple;

public interface IAppleOAuthGateway : IProviderGateway
{
    void Login(Action<Result>? onLogin, string?[]? scopes, CancellationToken token);
    void Logout();
    void Init(Action<Result>? onInit);
}

/// <summary>Gets a code from the sign-in page: in the browser on a desktop, in a web view on a phone.</summary>
public sealed class AppleOAuthGateway : OAuthGateway, IAppleOAuthGateway
{
    public const string AuthUri = "/auth/authorize";

    readonly Platform platform;
    readonly IUrlOpener? urlOpener;
    readonly IWebViewAdapter? webView;

    /// <param name="platform">By default that of the build.</param>
    public AppleOAuthGateway(
        string? appId, IOAuthController? oAuth, bool isDev, Platform? platform = null, IUrlOpener? urlOpener = null, IWebViewAdapter? webView = null)
        : base(appId, isDev)
    {
        this.platform = platform ?? KinlayEngineUtils.GetPlatform;
        this.urlOpener = urlOpener;
        this.webView = webView;
        // Must come after the three fields above, because CreateOAuthController reads them to
        // choose and equip the controller.
        Controller = oAuth ?? CreateOAuthController();
    }

    protected override IOAuthController Controller { get; }
    protected override string MissingClientIdMessage => "Client Id is not set for AppleDesktopProvider in KinlaySettings -> Apple";

    /// <summary>
    /// The editor counts as a browser whatever platform was passed, so a phone platform still gets
    /// the localhost controller there.
    /// </summary>
    bool UsesBrowser => KinlayEngineUtils.IsEditor || platform == Platform.DESKTOP;

    public IOAuthController CreateOAuthController() =>
        UsesBrowser ? new LocalhostOAuthController(new(Port), urlOpener: urlOpener) : new WebViewOAuthController(webView: webView);

    /// <summary>
    /// The settings must agree with the controller: both follow UsesBrowser, so a change to one
    /// branch needs the same change in the other.
    /// </summary>
    public override OAuthConnectionSettings CreateOAuthSettings(string?[]? scopes) => new()
    {
        AppId = AppId,
        RedirectUrl = OAuthUtilities.GetOAuthRedirectUri(IsDev, sandbox: null, isUsingPostFormProxy: true),
        ResponseType = OAuthResponseType.Code,
        AuthorizationUrl = PageAt(AuthUri),
        Permissions = scopes,
        AdditionalQueryData = new() { ["response_mode"] = "form_post", ["response_type"] = "code id_token" },
        State = UsesBrowser ? OAuthUtilities.OAuthRedirectLocalhostState(Port) : null,
        CloseUrls = UsesBrowser ? null : [OAuthUtilities.GetOAuthRedirectUri(IsDev, sandbox: null, isUsingPostFormProxy: false)],
    };

    /// <summary>
    /// An absent grant and an empty code both end as the same error, so a successful result has a
    /// non-empty "code".
    /// </summary>
    protected override Result Read(OAuthTokenData? granted)
    {
        if (string.IsNullOrEmpty(granted?.AuthorizationCode)) return Result.ErrorResult("Code is null");
        var data = new JObject { ["code"] = granted.AuthorizationCode };
        // Tests the platform given to the constructor, so an Android build on the browser route,
        // passed as DESKTOP, does not send this flag.
        if (platform == Platform.ANDROID) data["use_redirect_proxy"] = 1;
        return Result.SuccessResult(data);
    }
}
