using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Engine;
using Server.Host;

namespace Server.Ports;

/// <summary>The local server as a process of its own, which all games on this machine share.</summary>
public static class ServerProcess
{
    /// <summary>Where the game looks for its local server.</summary>
    public static readonly Uri Address = new("http://127.0.0.1:8100");

    static readonly TimeSpan life = TimeSpan.FromSeconds(10), patience = TimeSpan.FromSeconds(20);
    static Process? started;

    /// <summary>Where the server at an address keeps its players and its log.</summary>
    public static string FolderOf(Uri address)
    {
        string data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        return Path.Combine(data, address == Address ? "Brindle server" : $"Brindle server {address.Port}");
    }

    /// <summary>This process is the server until it is stopped.</summary>
    /// <param name="untilLeft">A game has started it, so it ends some time after the last client has left.</param>
    /// <exception cref="PortTakenException"/>
    public static async Task Run(Uri address, bool untilLeft, bool isDevelopment)
    {
        using var server = new LocalServer(TimeProvider.System, FolderOf(address), Random.Shared);
        server.Get<Development>().IsOn = isDevelopment;
        await using var port = await ServerPort.Open(server, address.Port);
        if (untilLeft)
        {
            // Ctrl+C in a game's terminal and its closing reach the server that it has started, too; matches may still go on there.
            using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal => signal.Cancel = true);
            await port.WaitUntilLeft(life);
        }
        else
        {
            Console.WriteLine($"The server listens at {address}");
            await port.WaitUntilStopped();
        }
    }

    /// <summary>Starts a server on this machine unless one listens there already or is about to.</summary>
    /// <exception cref="PortTakenException">What listens there is not our server.</exception>
    public static async Task Start(Uri address, bool isDevelopment)
    {
        if (!address.IsLoopback) return;
        if (Listens(address)) await MakeSure(address);
        else if (started is not { HasExited: false })
        {
            List<string> arguments = ["--serve", "--until-left", "--server", $"{address}"];
            if (isDevelopment) arguments.Add("--dev");
            started = Process.Start(Environment.ProcessPath!, arguments);
        }
    }

    /// <summary>The same; then lets the game go on until the server listens, or has had time enough.</summary>
    public static async Task Prepare(Uri address, bool isDevelopment, CancellationToken token)
    {
        if (!address.IsLoopback) return;
        if (!Listens(address)) await Start(address, isDevelopment);
        var waiting = Stopwatch.StartNew();
        await Wait.Until(() => Listens(address) || waiting.Elapsed > patience, token);
        if (Listens(address)) await MakeSure(address);
        token.ThrowIfCancellationRequested();
    }

    /// <summary>Where the player has named no server, it has to be his own; one that he has named may keep its files anywhere.</summary>
    static async Task MakeSure(Uri address)
    {
        if (!await Greeting.IsAnsweredAt(address, address == Address ? FolderOf(address) : null)) throw new PortTakenException(address.Port);
    }

    static bool Listens(Uri address)
    {
        using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        try
        {
            socket.Connect(IPAddress.Loopback, address.Port);
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
