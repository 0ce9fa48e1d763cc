/*
 * Builds a client from its network services alone, so that tests can have several of them in one
 * process. The order is `Make`, then `Introduce`, then `Connect`: the client needs its session and
 * its backs before it can connect. The caller owns the returned scope and disposes it.
 */
using Autofac;
using Engine;
using Halden.App;
using Halden.Match;
using Halden.Net;
using Halden.Services;
using Halden.SignIn;
using Quillfen.Network.Base;
using Quillfen.Network.Sockets;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Json;
using Server.Host;

namespace Tests;

/// <summary>A player's client without its interface.</summary>
static class NetworkClient
{
    /// <summary>
    /// The loop and the sockets come from the caller, so clients can share one loop and clock, and
    /// a test can slip its own sockets in.
    /// </summary>
    public static Scope Make(Loop loop, IWebSocketFactory sockets)
    {
        var client = new Scope(null, builder =>
        {
            builder.RegisterInstance(loop);
            builder.RegisterInstance(loop.Clock);
            builder.RegisterInstance(new GameSettings());
            builder.RegisterInstance(sockets);
            builder.Single<DataParser>();
            builder.Single<JsonParser>();
            builder.Single<SimpleTickProvider>();
            builder.Single<EventDispatcher>();
            builder.RegisterInstance(new GameService());
            builder.Single<TimeController>();
            builder.Single<QvServerFacade>();
            builder.Single<QvCommandServer>();
        });
        client.Start();
        return client;
    }

    public static void Connect(Scope client, Action<double> run)
    {
        var connecting = client.Get<QvServerFacade>().ConnectToMain();
        run(.5);
        // `IsCompleted` is asked first, because `Result` of an unfinished task can't be read
        // without waiting for frames that nobody runs. A result other than null is the reason for
        // a refusal.
        if (!connecting.IsCompleted || connecting.Result is not null) throw new InvalidOperationException($"No connection: {connecting.Status}");
    }

    /// <summary>Opens a session for the player and tells the client of the game's four backs.</summary>
    public static void Introduce(Scope client, LocalServer server, long player, string address)
    {
        server.Get<Sessions>().Open($"key of {player}", new(player));
        var project = new WyKinProjectData();
        // The key must be the one under which the session was opened above, or the server can't
        // tell whose connection it is.
        var settings = new QvConnectionSettings($"key of {player}", "");
        // All four share one address and differ by their id, such as "userinfo" for "UserInfo".
        // Only "Game" is the main back.
        foreach (string name in new[] { "Game", "UserInfo", "Jackpot", "Guilds" })
        {
            project.backends.Add(name, new() { host = address, id = name.ToLowerInvariant() });
            settings.Add(project.backends[name], isMainBack: name == "Game");
        }
        client.Get<QvCommandServer>().FillBackNames(project);
        client.Get<QvServerFacade>().RegisterServerSettings(settings);
    }
}
