using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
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
    /// <exception cref="IOException">The port is taken.</exception>
    public static async Task Run(Uri address, bool untilLeft)
    {
        using var server = new LocalServer(TimeProvider.System, FolderOf(address), Random.Shared);
        await using var port = await ServerPort.Open(server, address.Port);
        // Ctrl+C in a game's terminal reaches the server that it has started, too; other games may still be playing there.
        if (untilLeft) await port.WaitUntilLeft(life);
        else
        {
            Console.WriteLine($"The server listens at {address}");
            await port.WaitUntilStopped();
        }
    }

    /// <summary>Starts a server on this machine unless one listens there already or is about to.</summary>
    public static void Start(Uri address)
    {
        if (!address.IsLoopback || Listens(address) || started is { HasExited: false }) return;
        started = Process.Start(Environment.ProcessPath!, ["--serve", "--until-left", "--server", $"{address}"]);
    }

    /// <summary>The same; then lets the game go on until the server listens, or has had time enough.</summary>
    public static Task Prepare(Uri address, CancellationToken token)
    {
        Start(address);
        var waiting = Stopwatch.StartNew();
        return Wait.Until(() => !address.IsLoopback || Listens(address) || waiting.Elapsed > patience, token);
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
