using Autofac;
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Ui;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.App;

/// <summary>
/// Binds the singletons of the application, which live as long as the process.
/// A class that carries <see cref="IDefaultBindGlobal"/> is found by itself and needs no line here.
/// </summary>
public static class ProjectInstaller
{
    public static void Install(ContainerBuilder builder)
    {
        LogManager.Instance.UregisterAll();
        LogManager.Instance.RegisterLogHandler(new EngineConsoleLogger());
        builder.RegisterBuildCallback(container => (TheGame.gameContainer, TheGame.globalProjectContainer) = (null, container.Resolve<Scope>()));
        builder.Single(scope => GameSettings.Load(scope.Get<PlayerFolder>()));

        builder.Single<EventDispatcher>();
        builder.Single<DataParser>();
        builder.Single<GameDictionaryFactory>();
        builder.Single<LogController>();
        builder.Single<ApplicationWatcherService>();
        builder.Single<GuiController>();
        builder.Each<StateMachine>();

        foreach (var type in Helper.GetTypes<IDefaultBindGlobal>()) builder.Single(type);
        builder.Single(scope => Factory.CreateDevice(scope, KinlayEngineUtils.GetPlatform));
    }
}
