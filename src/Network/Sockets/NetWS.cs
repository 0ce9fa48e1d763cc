/*
 * Connects a ClientWebSocket and brings its traffic to the thread that raises the ticks. Open
 * connects, starts a MessagePump on the thread pool and subscribes Drain to OnTick. The pump's
 * callbacks only put messages and the end into reciveQueue; Drain takes them out and raises the
 * events. Send and Close need the Open state. End disposes the socket and then raises OnClosed,
 * while a direct Dispose raises nothing.
 */
using System.Collections.Concurrent;
using System.Net.WebSockets;
using Quillfen.Network.Base;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;

namespace Quillfen.Network.Sockets;

/// <summary>A WebSocket of the platform. What comes in waits in a queue, which is emptied once a frame.</summary>
public sealed class NetWS : IWSConnection
{
    static readonly TimeSpan socketTimeout = TimeSpan.FromSeconds(20);

    readonly ClientWebSocket socket = new() { Options = { KeepAliveInterval = socketTimeout } };
    readonly CancellationTokenSource cancelling = new();
    readonly ConcurrentQueue<Incoming> reciveQueue = [];
    readonly WebSocketSettings settings;
    readonly ITickProvider tickProvider;
    readonly MessagePump pump;
    bool disposed;

    public NetWS(WebSocketSettings settings, ITickProvider tickProvider)
    {
        this.settings = settings;
        this.tickProvider = tickProvider;
        // Both callbacks run beside the owner's thread, so they touch nothing but the concurrent
        // queue.
        pump = new(socket, settings.bufferSize, settings.maxDataSize, Receive, closed => reciveQueue.Enqueue(new(null, closed)));
    }

    public event Action? OnOpened;
    public event Action<WebSocketCloseArgs>? OnClosed;
    public event Action<byte[]>? OnDataReceived;

    /// <summary>
    /// Moves only forward, though a failed connect or Dispose goes straight to Closed.
    /// </summary>
    public WebSocketState State { get; private set; }

    public async void Open()
    {
        Expect(WebSocketState.None);
        State = WebSocketState.Openning;
        try
        {
            // The first message is a login, so no redirect may lead to another host.
            using var http = new HttpMessageInvoker(new SocketsHttpHandler { AllowAutoRedirect = false, Proxy = SystemProxy.PastLoopback });
            await socket.ConnectAsync(settings.uri, http, cancelling.Token);
        }
        catch (Exception error)
        {
            // Dispose cancels a connect under way, which lands here as an exception; the owner
            // ended it, so no OnClosed follows.
            if (!disposed) End(new((ushort)WebSocketDefaultCloseCodes.CLoseGoingAway, error.Message, error));
            return;
        }
        if (disposed) return;
        State = WebSocketState.Open;
        // On the thread pool the pump's awaits don't resume on the owner's thread.
        ThreadPool.QueueUserWorkItem(async _ => await pump.Run(cancelling.Token));
        // Subscribed before OnOpened, so that a handler that disposes the socket also removes
        // Drain.
        tickProvider.OnTick += Drain;
        OnOpened?.Invoke();
    }

    public void Send(byte[] data)
    {
        Expect(WebSocketState.Open);
        if (data.Length > settings.maxDataSize)
            throw new ArgumentOutOfRangeException(nameof(data), $"data cannot be more then maxDataSize = {settings.maxDataSize}");
        pump.Send(data);
    }

    public void Close(ushort code = 1000, string? message = null)
    {
        Expect(WebSocketState.Open);
        // From here on Drain drops incoming messages, but still handles the end.
        State = WebSocketState.Closing;
        pump.Close(code, message);
    }

    public void Dispose()
    {
        if (disposed) return;
        // Set before Cancel, because the cancelled Open may resume at once and checks it.
        disposed = true;
        State = WebSocketState.Closed;
        tickProvider.OnTick -= Drain;
        cancelling.Cancel();
        socket.Dispose();
    }

    void Expect(WebSocketState state)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        if (State != state) throw new InvalidOperationException($"Cannot perform operation. ExpectState was: {state} but real state is: {State}");
    }

    Task Receive(byte[] message)
    {
        // The finished task lets the pump read on without waiting for the next frame.
        reciveQueue.Enqueue(new(message));
        return Task.CompletedTask;
    }

    void Drain()
    {
        // Checked before each item, since a handler may dispose the socket; what is left in the
        // queue is then not delivered.
        while (!disposed && reciveQueue.TryDequeue(out var incoming))
            if (incoming.Message == null) End(incoming.Closed);
            else if (State == WebSocketState.Open) OnDataReceived?.Invoke(incoming.Message);
    }

    void End(WebSocketCloseArgs closed)
    {
        EngineConsole.Log($"Socket closeCode {closed.closeCode}");
        // Disposed first, so OnClosed handlers see the Closed state and Drain's loop stops.
        Dispose();
        OnClosed?.Invoke(closed);
    }

    /// <summary>A message, or without one the end.</summary>
    readonly record struct Incoming(byte[]? Message, WebSocketCloseArgs Closed = default);
}
