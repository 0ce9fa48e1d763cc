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

    /// <summary>How many ticks after the next one a message arrives. It never overtakes an earlier one.</summary>
    public int Delay { get; set; }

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
        readonly Way toClient = new(all), toServer = new(all);
        Ticks? serverTicks;
        Visitor? visitor;
        bool isCut; // The client hears of it a little later. What it sends until then is lost.

        public event Action? OnOpened;
        public event Action<WebSocketCloseArgs>? OnClosed;
        public event Action<byte[]>? OnDataReceived;

        public WebSocketState State { get; private set; }

        public void Open()
        {
            State = WebSocketState.Openning;
            all.sockets.Add(this);
            clientTicks.OnTick += toClient.Tick;
            if (all.Server is not { } server)
            {
                toClient.Add(() => End(new(1001, "The server can't be reached")));
                return;
            }
            serverTicks = server.Get<Ticks>();
            serverTicks.OnTick += TickServer;
            toServer.Add(() =>
            {
                visitor = server.Open(this);
                toClient.Add(() =>
                {
                    State = WebSocketState.Open;
                    OnOpened?.Invoke();
                });
            });
        }

        public void Send(byte[] data)
        {
            if (!isCut) toServer.Add(() => visitor?.Receive(data));
        }

        public void Close(ushort code, string? message)
        {
            State = WebSocketState.Closing;
            if (isCut) return;
            toServer.Add(() =>
            {
                visitor?.HandleClosed(code);
                toClient.Add(() => End(new(code, message)));
            });
        }

        public void Cut()
        {
            isCut = true;
            toServer.Clear();
            toClient.Clear();
            toClient.Add(() => End(new(1006, "Cut")));
        }

        public void Dispose()
        {
            State = WebSocketState.Closed;
            all.sockets.Remove(this);
            clientTicks.OnTick -= toClient.Tick;
            toClient.Clear();
            toServer.Add(() => visitor?.HandleClosed(1006));
        }

        void ISocket.Send(byte[] message) => toClient.Add(() =>
        {
            if (State == WebSocketState.Open) OnDataReceived?.Invoke(message);
        });

        void ISocket.Close(ushort code) => toClient.Add(() => End(new(code)));

        void End(WebSocketCloseArgs closed)
        {
            Dispose();
            OnClosed?.Invoke(closed);
        }

        void TickServer()
        {
            toServer.Tick();
            if (State == WebSocketState.Closed && toServer.IsEmpty) serverTicks!.OnTick -= TickServer;
        }
    }

    /// <summary>What is under way in one direction.</summary>
    sealed class Way(MemorySockets all)
    {
        readonly Queue<(long Due, Action Arrive)> messages = [];
        long ticks, lastDue;

        public bool IsEmpty => messages.Count == 0;

        public void Add(Action arrive)
        {
            lastDue = Math.Max(lastDue, ticks + all.Delay);
            messages.Enqueue((lastDue, arrive));
        }

        public void Clear() => messages.Clear();

        public void Tick()
        {
            ticks++;
            while (messages.TryPeek(out var first) && first.Due <= ticks)
            {
                messages.Dequeue();
                first.Arrive();
            }
        }
    }
}
