/*
 * Chooses between the browser page and the games package for a Google login. UsesBrowser decides
 * the provider, while CreateGateway also looks for a custom OAuth controller.
 */
using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Providers.Practice;
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Providers.Google;

public sealed class GoogleProviderFactory(Factory factory, Scope scope) : IProviderFactory
{
    /// <summary>
    /// A web build counts as a browser on any route.
    /// </summary>
    bool UsesBrowser => factory.SignInRoute == SignInRoute.GoogleBrowser || KinlayEngineUtils.GetPlatformIsWeb;

    public IProviderGateway CreateGateway(ProviderCommonComponents? common)
    {
        var controller = common?.CustomCanvasOAuthController;
        // The package is fetched from the scope on this branch alone, so a browser login does not
        // need it registered.
        if (controller == null && !UsesBrowser) return new GooglePlayGameServicesGateway(scope.Get<PracticeGamesPlatform>());
        return new GoogleDesktopGateway(KinlaySettings.Config?.GooglePlay.ClientId, controller, KinlaySettings.IsDev, scope.Get<IUrlOpener>());
    }

    public ISocialProviderInner CreateProvider() => UsesBrowser
        ? new GoogleDesktopProvider(factory, scope.Get<Credentials>())
        : new GooglePlayGameServicesProvider(factory);

    public InitAndLoginParams CreateInitParams(LoginType loginType) => new GooglePlayInitAndLoginParams(loginType);
}
