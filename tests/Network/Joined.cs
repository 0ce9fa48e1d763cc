using Autofac;
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Match;
using Halden.Net;
using Halden.Services;
using Halden.SignIn;
using Quillfen.Network.Base;
using Quillfen.Network.Sockets;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Server.Frame;
using Server.Links;

namespace Tests;

/// <summary>A server and its clients in one process, on a clock that the test moves.</summary>
sealed class Joined : TimeProvider, IDisposable
{
    const double frame = 1 / 30d;

    readonly Loop loop;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("server");
    readonly List<Scope> clients = [];
    readonly List<Exception> failures = [];
    long now;

    public Joined(params Type[] features)
    {
        loop = new(this) { Failed = failures.Add };
        Server = new(this, folder.FullName, features) { Failed = failures.Add };
        Sockets = new(Server);
    }

    public LocalServer Server { get; }
    public MemorySockets Sockets { get; }

    public override long GetTimestamp() => now;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override DateTimeOffset GetUtcNow() => new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).AddTicks(now);

    /// <summary>A player's client without its interface, connected to the four backs of the game.</summary>
    public Scope Connect(long player)
    {
        var client = Add(player);
        var connecting = client.Get<QvServerFacade>().ConnectToMain();
        Run(.5);
        Assert.True(connecting.IsCompleted);
        Assert.Null(connecting.Result);
        return client;
    }

    /// <summary>A client that knows its servers but has not connected yet.</summary>
    public Scope Add(long player)
    {
        var client = new Scope(null, builder =>
        {
            builder.RegisterInstance(loop);
            builder.RegisterInstance(loop.Clock);
            builder.RegisterInstance(new GameSettings());
            builder.RegisterInstance<IWebSocketFactory>(Sockets);
            builder.RegisterType<DataParser>().SingleInstance();
            builder.Single<SimpleTickProvider>();
            builder.Single<EventDispatcher>();
            builder.Single<GameService>();
            builder.Single<TimeController>();
            builder.Single<QvServerFacade>();
            builder.Single<QvCommandServer>();
        });
        client.Start();
        clients.Add(client);

        Server.Get<Sessions>().Open($"key of {player}", new(new(player)));
        var project = new WyKinProjectData();
        var settings = new QvConnectionSettings($"key of {player}", "");
        foreach (string name in new[] { "Game", "UserInfo", "Jackpot", "Guilds" })
        {
            project.backends.Add(name, new() { host = "ws://memory", id = name.ToLowerInvariant() });
            settings.Add(project.backends[name], isMainBack: name == "Game");
        }
        client.Get<QvCommandServer>().FillBackNames(project);
        client.Get<QvServerFacade>().RegisterServerSettings(settings);
        return client;
    }

    public void Run(double seconds = frame)
    {
        for (double left = seconds; left > frame / 2; left -= frame)
        {
            now += (long)(frame * TimestampFrequency);
            Server.Step();
            loop.Frame();
        }
        if (failures.Count > 0) throw new AggregateException(failures);
    }

    public void Dispose()
    {
        clients.ForEach(client => client.Dispose());
        Server.Dispose();
        folder.Delete(true);
        SynchronizationContext.SetSynchronizationContext(null);
    }
}
