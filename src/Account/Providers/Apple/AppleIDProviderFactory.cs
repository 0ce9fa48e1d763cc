using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Providers.Apple;

/// <summary>Makes the provider with the sign-in page, unless the route asks for that of the phone's own package.</summary>
public sealed class AppleIDProviderFactory(Scope scope, SignInRoute route) : IProviderFactory
{
    public IProviderGateway CreateGateway(ProviderCommonComponents? common)
    {
        string? clientId = KinlaySettings.Config?.Apple.GetConfigData()?.ClientId;
        var platform = route == SignInRoute.AppleBrowser ? Platform.DESKTOP : KinlayEngineUtils.GetPlatform;
        var webView = scope.Get<Factory>().CreateWebViewAdapter(editorRedirectUrl: null);
        return new AppleOAuthGateway(clientId, common?.CustomCanvasOAuthController, KinlaySettings.IsDev, platform, scope.Get<IUrlOpener>(), webView);
    }

    public ISocialProviderInner CreateProvider() => route == SignInRoute.Apple
        ? new AppleIDProvider(new(), scope.Get<IAppleSignInManager>(), scope)
        : new AppleDesktopProvider(scope.Get<Credentials>());

    public InitAndLoginParams CreateInitParams(LoginType loginType) => new AppleIDProviderInitAndLoginParams(LoginOptions.None, loginType);
}
