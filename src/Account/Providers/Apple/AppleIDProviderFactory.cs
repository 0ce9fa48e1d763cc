/*
 * Builds the parts of an Apple login. CreateGateway makes an OAuth gateway on both routes, but the
 * sign-in route decides which platform that gateway is told and which provider CreateProvider
 * returns. Login parameters start with LoginOptions.None, so neither name nor email is asked for.
 */
using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Providers.Apple;

/// <summary>Makes the provider with the sign-in page, unless the route asks for that of the phone's own package.</summary>
public sealed class AppleIDProviderFactory(Factory factory, Scope scope) : IProviderFactory
{
    public IProviderGateway CreateGateway(ProviderCommonComponents? common)
    {
        string? clientId = KinlaySettings.Config?.Apple.GetConfigData()?.ClientId;
        // The browser route reports DESKTOP even in a phone build, which makes the gateway choose
        // the browser over a web view and, on Android, keeps use_redirect_proxy out of its result.
        var platform = factory.SignInRoute == SignInRoute.AppleBrowser ? Platform.DESKTOP : KinlayEngineUtils.GetPlatform;
        var webView = factory.CreateWebViewAdapter(editorRedirectUrl: null);
        return new AppleOAuthGateway(clientId, common?.CustomCanvasOAuthController, KinlaySettings.IsDev, platform, scope.Get<IUrlOpener>(), webView);
    }

    public ISocialProviderInner CreateProvider() => factory.SignInRoute == SignInRoute.Apple
        ? new AppleIDProvider(factory, new(), scope.Get<IAppleSignInManager>(), scope)
        : new AppleDesktopProvider(factory, scope.Get<Credentials>());

    public InitAndLoginParams CreateInitParams(LoginType loginType) => new AppleIDProviderInitAndLoginParams(LoginOptions.None, loginType);
}
