using Autofac;
using Engine;

namespace Halden.App;

/// <summary>Binds the one <see cref="GameSettings"/> of the application.</summary>
public static class GameSettingsInstaller
{
    public static void Install(ContainerBuilder builder) => builder.Single(scope => GameSettings.Load(scope.Get<PlayerFolder>()));
}
