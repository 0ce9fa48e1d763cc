using Autofac;
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.RemoteLog;
using Halden.SignIn;
using Halden.Statistics;
using Halden.Ui;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Json;
using Quillfen.Stratum.Logging;

namespace Halden.App;

/// <summary>
/// Binds the singletons of the application, which live as long as the process.
/// A class that carries <see cref="IDefaultBindGlobal"/> is found by itself and needs no line here.
/// </summary>
public static class ProjectInstaller
{
    const string defaultSkin = "Assets/Blueprints/UI/default";
    const int maxLogSize = 20480000;

    /// <summary>The key of a template of the interface in the default skin.</summary>
    public static string GetSkinnedBlueprintPath(string asset) => $"{defaultSkin}/{asset}.blueprint";

    public static void Install(ContainerBuilder builder)
    {
        LogManager.Instance.UregisterAll();
        LogManager.Instance.RegisterLogHandler(new EngineConsoleLogger());
        builder.RegisterBuildCallback(container =>
        {
            TheGame.globalProjectContainer = container.Resolve<Scope>();
            TheGame.gameContainer = null;
        });
        GameSettingsInstaller.Install(builder);

        builder.Single<EventDispatcher>();
        builder.Single(CreateSkeinManager);
        builder.Single<JsonParser>();
        builder.Single<DataParser>();
        builder.Single<GameDictionaryFactory>();
        builder.Single<LogController>();
        builder.Single<GuiController>();
        builder.Each<StateMachine>();

        foreach (var type in Helper.GetTypes<IDefaultBindGlobal>()) BindMarked(builder, type);
        builder.Single<ApplicationWatcherService>();
        builder.Single(scope => Factory.CreateDevice(scope, KinlayEngineUtils.GetPlatform));
    }

    public static SkeinManager CreateSkeinManager(Scope scope)
    {
        bool isProduction = scope.Get<GameSettings>().connectionSettings.current == LocalServerSettings.PROD_BUILD_NAME;
        var config = new SkeinConfig(
            isProduction ? "Brindle" : "BrindleDEV", UseProductionEndpoint: true, maxLogSize,
            IncludePackageVersions: true, ThrowWhenLogTooLong: true, scope.Get<IPlatformStuff>().GetVersion());
        var http = new MarloHttpConnection(scope.Get<IRequestResponseManager>(), scope.Get<MarloCheckDomainAvailability>());
        return new(config, new SkeinHttpBackend(config, http));
    }

    /// <summary>A class that can't be bound is logged, and the others are bound all the same.</summary>
    static void BindMarked(ContainerBuilder builder, Type type)
    {
        try
        {
            builder.Single(type);
        }
        catch (Exception error)
        {
            EngineConsole.LogException(error);
        }
    }

    /// <summary>The default skin is the templates as they are registered.</summary>
    [Templates(defaultSkin)]
    static Component? MakeSkinned(string file) => Template.Find(Path.GetFileNameWithoutExtension(file));
}
