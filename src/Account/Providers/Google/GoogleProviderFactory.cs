using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Providers.Practice;

namespace Quillfen.Kinlay.Providers.Google;

public sealed class GoogleProviderFactory(Scope scope, SignInRoute route) : IProviderFactory
{
    bool UsesBrowser => route == SignInRoute.GoogleBrowser || KinlayEngineUtils.GetPlatformIsWeb;

    public IProviderGateway CreateGateway(ProviderCommonComponents? common)
    {
        var controller = common?.CustomCanvasOAuthController;
        if (controller == null && !UsesBrowser) return new GooglePlayGameServicesGateway(scope.Get<PracticeGamesPlatform>());
        return new GoogleDesktopGateway(KinlaySettings.Config?.GooglePlay.ClientId, controller, KinlaySettings.IsDev, scope.Get<IUrlOpener>());
    }

    public ISocialProviderInner CreateProvider() =>
        UsesBrowser ? new GoogleDesktopProvider(scope.Get<Credentials>()) : new GooglePlayGameServicesProvider();

    public InitAndLoginParams CreateInitParams(LoginType loginType) => new GooglePlayInitAndLoginParams(loginType);
}
