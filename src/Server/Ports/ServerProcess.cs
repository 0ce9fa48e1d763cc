using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Server.Frame;

namespace Server.Ports;

/// <summary>The local server as a process of its own, which all games on this machine share.</summary>
public static class ServerProcess
{
    public const string Serve = "--serve", UntilLeft = "--until-left";

    static readonly TimeSpan life = TimeSpan.FromSeconds(10), patience = TimeSpan.FromSeconds(20);
    static readonly Uri address = new($"http://127.0.0.1:{ServerPort.Default}");

    /// <summary>Is the server, until it is stopped or, when a game has started it, some time after the last client has left.</summary>
    public static async Task Run(bool untilLeft)
    {
        string data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        using var server = new LocalServer(TimeProvider.System, Path.Combine(data, "Brindle server"));
        await using var port = await ServerPort.Open(server);
        if (!untilLeft) Console.WriteLine($"The server listens at {address}");
        await (untilLeft ? port.WaitUntilLeft(life) : Task.Delay(Timeout.Infinite));
    }

    /// <summary>The address of the server that runs, or of the one that is started now.</summary>
    public static Uri Find()
    {
        if (Listens()) return address;
        Process.Start(Environment.ProcessPath!, [Serve, UntilLeft]);
        var waiting = Stopwatch.StartNew();
        while (!Listens() && waiting.Elapsed < patience) Thread.Sleep(50);
        return address;
    }

    static bool Listens()
    {
        using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        try
        {
            socket.Connect(IPAddress.Loopback, ServerPort.Default);
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
