using Quillfen.Network.Base;
using Quillfen.Network.Sockets;
using Server.Host;

namespace Server.Links;

/// <summary>Joins the clients and the server of one process without a port. What one side sends arrives at the other's next tick.</summary>
public sealed class MemorySockets : IWebSocketFactory
{
    readonly HashSet<MemorySocket> sockets = [];

    /// <summary>Who answers new connections; null when nobody can be reached.</summary>
    public LocalServer? Server { get; set; }

    public IWSConnection GetConnection(Uri uri, ITickProvider tickProvider) => new MemorySocket(this, tickProvider);

    /// <summary>Cuts all connections, as a lost network does.</summary>
    public void Cut()
    {
        foreach (var socket in sockets.ToArray()) socket.Cut();
    }

    /// <summary>The clients' process has died: what they have sent arrives, and then the end of their sockets.</summary>
    public void Abandon()
    {
        foreach (var socket in sockets.ToArray()) socket.Dispose();
    }

    sealed class MemorySocket(MemorySockets all, ITickProvider clientTicks) : IWSConnection, ISocket
    {
        readonly Queue<Action> toClient = [], toServer = [];
        Ticks? serverTicks;
        Visitor? visitor;

        public event Action? OnOpened;
        public event Action<WebSocketCloseArgs>? OnClosed;
        public event Action<byte[]>? OnDataReceived;

        public WebSocketState State { get; private set; }

        public void Open()
        {
            State = WebSocketState.Openning;
            all.sockets.Add(this);
            clientTicks.OnTick += TickClient;
            if (all.Server is not { } server)
            {
                toClient.Enqueue(() => End(new(1001, "The server can't be reached")));
                return;
            }
            serverTicks = server.Get<Ticks>();
            serverTicks.OnTick += TickServer;
            toServer.Enqueue(() =>
            {
                visitor = server.Open(this);
                toClient.Enqueue(() =>
                {
                    State = WebSocketState.Open;
                    OnOpened?.Invoke();
                });
            });
        }

        public void Send(byte[] data) => toServer.Enqueue(() => visitor?.Receive(data));

        public void Close(ushort code, string? message)
        {
            State = WebSocketState.Closing;
            toServer.Enqueue(() =>
            {
                visitor?.HandleClosed(code);
                toClient.Enqueue(() => End(new(code, message)));
            });
        }

        public void Cut()
        {
            toServer.Clear();
            toClient.Clear();
            toClient.Enqueue(() => End(new(1006, "Cut")));
        }

        public void Dispose()
        {
            State = WebSocketState.Closed;
            all.sockets.Remove(this);
            clientTicks.OnTick -= TickClient;
            toServer.Enqueue(() => visitor?.HandleClosed(1006));
        }

        void ISocket.Send(byte[] message) => toClient.Enqueue(() =>
        {
            if (State == WebSocketState.Open) OnDataReceived?.Invoke(message);
        });

        void ISocket.Close(ushort code) => toClient.Enqueue(() => End(new(code)));

        void End(WebSocketCloseArgs closed)
        {
            Dispose();
            OnClosed?.Invoke(closed);
        }

        void TickClient()
        {
            while (State != WebSocketState.Closed && toClient.TryDequeue(out var action)) action();
        }

        void TickServer()
        {
            while (toServer.TryDequeue(out var action)) action();
            if (State == WebSocketState.Closed) serverTicks!.OnTick -= TickServer;
        }
    }
}
