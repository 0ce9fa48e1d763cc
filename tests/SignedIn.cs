using Halden.App;
using Halden.App.States;
using Halden.Data.Sync;
using Halden.Net;
using Server.Frame;

namespace Tests;

/// <summary>Brings a headless game to where its player has been told all that he owns.</summary>
static class SignedIn
{
    /// <param name="server">The folder in which the local server keeps what players own.</param>
    public static HeadlessGame Enter(string server, long player)
    {
        var game = new HeadlessGame(server: server);
        var scope = game.App.Scope;
        game.Await(scope.Get<StaticFileController>().LoadFrom("server", default));
        game.Await(Task.WhenAll(scope.Get<IEnumerable<IService>>().Select(service => service.LoadService(default))));

        game.Server!.Get<Sessions>().Open("key", new(player));
        var settings = new QvConnectionSettings("key", "");
        var commands = scope.Get<QvCommandServer>();
        foreach (string back in new[] { "Game", "UserInfo" }) settings.Add(new() { host = "ws://memory", id = back }, isMainBack: back == "Game");
        commands.FillBackNames(new() { backends = { ["Game"] = new() { id = "Game" }, ["UserInfo"] = new() { id = "UserInfo" } } });
        scope.Get<QvServerFacade>().RegisterServerSettings(settings);
        game.Await(scope.Get<QvServerFacade>().ConnectToMain());
        game.Await(commands.SendCommandAndWait<OnSyncEndCommand>(new StartGameCommand(), default));
        return game;
    }

    /// <summary>Lets the game run until a task ends, for at most three seconds.</summary>
    public static void Await(this HeadlessGame game, Task task)
    {
        for (int frame = 0; frame < 90 && !task.IsCompleted; frame++) game.Run();
        Assert.True(task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    public static T Await<T>(this HeadlessGame game, Task<T> task)
    {
        game.Await((Task)task);
        return task.Result;
    }
}
