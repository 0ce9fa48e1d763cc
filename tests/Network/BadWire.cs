/*
 * Passes bytes between a client and the server's port on this computer, and cuts the connection
 * after a random number of them unless IsMended is set. Accept takes one connection at a time,
 * runs a Carry for each direction and closes both sockets when the first of them ends.
 */
using System.Net;
using System.Net.Sockets;

namespace Tests;

/// <summary>A way to the server that breaks after some bytes, in the middle of a package too.</summary>
sealed class BadWire : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Uri server;
    /// <summary>
    /// The fixed seed gives the same series of lifetimes in each run.
    /// </summary>
    readonly Random random = new(1);

    public BadWire(Uri server)
    {
        this.server = server;
        listener.Start();
        Task.Run(Accept);
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>How many connections it has cut.</summary>
    public int Cuts { get; private set; }

    /// <summary>While true, nothing breaks.</summary>
    public bool IsMended { get; set; } = true;

    public void Dispose() => listener.Dispose();

    async Task Accept()
    {
        while (true)
        {
            var client = await listener.AcceptSocketAsync();
            var onward = new Socket(SocketType.Stream, ProtocolType.Tcp);
            client.NoDelay = onward.NoDelay = true;
            await onward.ConnectAsync(IPAddress.Loopback, server.Port);
            int life = random.Next(200, 4000);
            var first = await Task.WhenAny(Carry(client, onward, life), Carry(onward, client, life));
            if (await first) Cuts++;
            // Closing both sockets also ends the other Carry, whose pending call then throws one
            // of the exceptions it catches.
            client.Close(0);
            onward.Close(0);
        }
    }

    /// <summary>True when it broke, false when one side has left.</summary>
    async Task<bool> Carry(Socket from, Socket to, int life)
    {
        byte[] buffer = new byte[4096];
        try
        {
            while (life > 0)
            {
                // Never reads past the remaining life: with 200 left, a package of 300 bytes is
                // passed on up to byte 200 and then breaks.
                int count = await from.ReceiveAsync(buffer.AsMemory(0, Math.Min(life, buffer.Length)));
                if (count == 0) return false;
                await to.SendAsync(buffer.AsMemory(0, count));
                if (!IsMended) life -= count;
            }
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
        catch (ObjectDisposedException)
        {
            return false;
        }
    }
}
