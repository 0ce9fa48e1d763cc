using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data.Sync;
using Halden.Net;
using Server.Host;

namespace Gallery;

/// <summary>Brings a game to where its player has been told all that he owns, without the way there.</summary>
public static class SamplePlayer
{
    /// <param name="server">Plays along on the game's clock.</param>
    public static async Task Enter(App app, LocalServer server, long player)
    {
        var scope = app.Scope;
        await scope.Get<StaticFileController>().LoadFrom("server", default);
        await Task.WhenAll(scope.Get<IEnumerable<IService>>().Select(service => service.LoadService(default)));

        server.Get<Sessions>().Open("key", new(player));
        var settings = new QvConnectionSettings("key", "");
        var commands = scope.Get<QvCommandServer>();
        foreach (string back in new[] { "Game", "UserInfo", "Guilds" })
        {
            settings.Add(new() { host = "ws://memory", id = back }, isMainBack: back == "Game");
            commands.AddBackName(back);
        }
        scope.Get<QvServerFacade>().RegisterServerSettings(settings);
        await scope.Get<QvServerFacade>().ConnectToMain();
        await commands.SendCommandAndWait<OnSyncEndCommand>(new StartGameCommand(), default);
        await scope.Get<SceneController>().ChangeScene("mainmenu", silent: true); // The survival page shows its road.
    }
}
