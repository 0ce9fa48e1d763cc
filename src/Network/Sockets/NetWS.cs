using System.Buffers;
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Threading.Channels;
using Quillfen.Network.Base;
using Quillfen.Stratum.Logging;
using PlatformState = System.Net.WebSockets.WebSocketState;

namespace Quillfen.Network.Sockets;

/// <summary>
/// A WebSocket of the platform. One worker sends and one receives, beside the game's thread;
/// what they bring waits in a queue, which is emptied once a frame.
/// </summary>
public sealed class NetWS(WebSocketSettings settings, ITickProvider tickProvider) : IWSConnection
{
    static readonly TimeSpan socketTimeout = TimeSpan.FromSeconds(20);

    readonly ClientWebSocket socket = new() { Options = { KeepAliveInterval = socketTimeout } };
    readonly CancellationTokenSource cancelling = new();
    readonly Channel<Outgoing> sendQueue = Channel.CreateUnbounded<Outgoing>(new() { SingleReader = true });
    readonly ConcurrentQueue<Incoming> reciveQueue = [];
    bool disposed;

    public event Action? OnOpened;
    public event Action<WebSocketCloseArgs>? OnClosed;
    public event Action<byte[]>? OnDataReceived;

    public WebSocketState State { get; private set; }

    public async void Open()
    {
        Expect(WebSocketState.None);
        State = WebSocketState.Openning;
        try
        {
            await socket.ConnectAsync(settings.uri, cancelling.Token);
        }
        catch (Exception error)
        {
            if (!disposed) End(new((ushort)WebSocketDefaultCloseCodes.CLoseGoingAway, error.Message, error));
            return;
        }
        if (disposed) return;
        State = WebSocketState.Open;
        ThreadPool.QueueUserWorkItem(_ => Work(SendAll));
        ThreadPool.QueueUserWorkItem(_ => Work(ReceiveAll));
        tickProvider.OnTick += Drain;
        OnOpened?.Invoke();
    }

    public void Send(byte[] data)
    {
        Expect(WebSocketState.Open);
        if (data.Length > settings.maxDataSize) throw new ArgumentOutOfRangeException(nameof(data), $"data cannot be more then maxDataSize = {settings.maxDataSize}");
        sendQueue.Writer.TryWrite(new(data));
    }

    /// <summary>What was sent before still goes out. The end comes with the server's answer.</summary>
    public void Close(ushort code = 1000, string? message = null)
    {
        Expect(WebSocketState.Open);
        State = WebSocketState.Closing;
        sendQueue.Writer.TryWrite(new(null, code, message));
    }

    public void Dispose()
    {
        if (disposed) return;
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

    void Drain()
    {
        while (!disposed && reciveQueue.TryDequeue(out var incoming))
            if (incoming.Data == null) End(incoming.Closed);
            else if (State == WebSocketState.Open) OnDataReceived?.Invoke(incoming.Data);
    }

    void End(WebSocketCloseArgs closed)
    {
        EngineConsole.Log($"Socket closeCode {closed.closeCode}");
        Dispose();
        OnClosed?.Invoke(closed);
    }

    /// <summary>Beside the game's thread: the first failure of a worker ends the connection.</summary>
    async void Work(Func<CancellationToken, Task> worker)
    {
        try
        {
            await worker(cancelling.Token);
        }
        catch (Exception error)
        {
            reciveQueue.Enqueue(new(null, new((ushort)WebSocketDefaultCloseCodes.CLoseNoStatus, error.Message, error)));
        }
    }

    async Task SendAll(CancellationToken token)
    {
        await foreach (var (data, code, message) in sendQueue.Reader.ReadAllAsync(token))
            if (data != null) await socket.SendAsync(data, WebSocketMessageType.Binary, true, token);
            else await socket.CloseOutputAsync((WebSocketCloseStatus)code, message, token);
    }

    async Task ReceiveAll(CancellationToken token)
    {
        var message = new ArrayBufferWriter<byte>(settings.bufferSize);
        while (true)
        {
            var received = await socket.ReceiveAsync(message.GetMemory(settings.bufferSize), token);
            if (received.MessageType == WebSocketMessageType.Close) break;
            message.Advance(received.Count);
            if (message.WrittenCount > settings.maxDataSize)
            {
                await Refuse(WebSocketCloseStatus.MessageTooBig, $"Maximum supported by client message size is: {settings.maxDataSize}", token);
                return;
            }
            if (!received.EndOfMessage) continue;
            reciveQueue.Enqueue(new(message.WrittenSpan.ToArray()));
            message.ResetWrittenCount();
        }
        if (socket.State == PlatformState.CloseReceived) await socket.CloseOutputAsync(socket.CloseStatus ?? WebSocketCloseStatus.NormalClosure, null, token);
        reciveQueue.Enqueue(new(null, new((ushort)(socket.CloseStatus ?? WebSocketCloseStatus.Empty), socket.CloseStatusDescription)));
    }

    async Task Refuse(WebSocketCloseStatus status, string reason, CancellationToken token)
    {
        await socket.CloseOutputAsync(status, reason, token);
        reciveQueue.Enqueue(new(null, new((ushort)status, reason)));
    }

    /// <summary>A message, or without one the close frame.</summary>
    readonly record struct Outgoing(byte[]? Data, ushort CloseCode = 0, string? CloseMessage = null);

    /// <summary>A message, or without one the end.</summary>
    readonly record struct Incoming(byte[]? Data, WebSocketCloseArgs Closed = default);
}
