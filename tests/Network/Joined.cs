using Engine;
using Halden.Net;
using Quillfen.Network.Sockets;
using Server.Host;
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
    readonly Type[] features;
    long now;

    public Joined(params Type[] features)
    {
        loop = new(this) { Failed = failures.Add };
        this.features = features;
        StartServer();
    }

    public LocalServer Server { get; private set; } = null!;

    /// <summary>The server takes what comes and says nothing.</summary>
    public bool IsServerAsleep { get; set; }
    public MemorySockets Sockets { get; } = new();

    /// <summary>Stands between the server and the clients that are added from now on.</summary>
    public Func<IWebSocketFactory, IWebSocketFactory> Between { get; set; } = static sockets => sockets;

    /// <summary>By how much the computer's clock is ahead.</summary>
    public TimeSpan Error { get; set; }

    public override long GetTimestamp() => now;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override DateTimeOffset GetUtcNow() => new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).AddTicks(now) + Error;

    /// <summary>A player's client without its interface, connected to the four backs of the game.</summary>
    public Scope Connect(long player)
    {
        var client = Add(player);
        NetworkClient.Connect(client, Run);
        return client;
    }

    /// <summary>A client that knows its servers but has not connected yet.</summary>
    public Scope Add(long player)
    {
        var client = NetworkClient.Make(loop, Between(Sockets));
        clients.Add(client);
        NetworkClient.Introduce(client, Server, player, "ws://memory");
        return client;
    }

    public void Run(double seconds = frame)
    {
        for (double left = seconds; left > frame / 2; left -= frame)
        {
            now += (long)(frame * TimestampFrequency);
            if (!IsServerAsleep) Server.Step();
            loop.Frame();
        }
        if (failures.Count > 0) throw new AggregateException(failures);
    }

    /// <summary>Lets time go by without steps and frames.</summary>
    public void Pass(TimeSpan time) => now += time.Ticks;

    /// <summary>The clients end without a word. The server finds their sockets cut in its next step.</summary>
    public void KillClients()
    {
        Sockets.Cut();
        loop.Frame();
        clients.ForEach(client => client.Dispose());
        clients.Clear();
    }

    /// <summary>The server ends with its clients, and a new one takes over its files.</summary>
    public void KillServer()
    {
        Server.Dispose();
        KillClients();
        StartServer();
    }

    public void Dispose()
    {
        clients.ForEach(client => client.Dispose());
        Server.Dispose();
        folder.Delete(true);
        SynchronizationContext.SetSynchronizationContext(null);
    }

    void StartServer()
    {
        Server = new(this, folder.FullName, new Random(1), features) { Failed = failures.Add };
        Balance.SetStartMoney(Server);
        Sockets.Server = Server;
    }
}
