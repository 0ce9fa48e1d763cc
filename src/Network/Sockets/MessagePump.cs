using System.Buffers;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Quillfen.Network.Sockets;

/// <summary>
/// Whole messages over a platform socket of either side. Both directions run beside the owner's thread,
/// and so do the two callbacks; the second comes last and once.
/// </summary>
/// <param name="received">The next message is not read before its task has ended.</param>
public sealed class MessagePump(WebSocket socket, int bufferSize, int maxDataSize, Func<byte[], Task> received, Action<WebSocketCloseArgs> closed)
{
    readonly Channel<Outgoing> sendQueue = Channel.CreateUnbounded<Outgoing>(new() { SingleReader = true });
    Exception? sendError;
    long backlog;

    /// <summary>With more bytes waiting to be sent, the other side is taken not to read, and the socket is cut.</summary>
    public long MaxBacklog { get; init; } = long.MaxValue;

    public void Send(byte[] message)
    {
        if (Interlocked.Add(ref backlog, message.Length) > MaxBacklog) Abort(new IOException("The other side does not read"));
        else sendQueue.Writer.TryWrite(new(message));
    }

    /// <summary>What was sent before still goes out. The end comes with the other side's answer.</summary>
    public void Close(ushort code, string? reason = null) => sendQueue.Writer.TryWrite(new(null, code, reason));

    public async Task Run(CancellationToken token)
    {
        var sending = SendAll(token);
        WebSocketCloseArgs end;
        try
        {
            end = await ReceiveAll(token);
        }
        catch (Exception error)
        {
            error = sendError ?? error;
            end = new((ushort)WebSocketDefaultCloseCodes.CLoseNoStatus, error.Message, error);
        }
        sendQueue.Writer.TryComplete();
        await sending;
        closed(end);
    }

    async Task SendAll(CancellationToken token)
    {
        try
        {
            await foreach (var (message, code, reason) in sendQueue.Reader.ReadAllAsync(token))
            {
                if (message != null) await socket.SendAsync(message, WebSocketMessageType.Binary, true, token);
                else await socket.CloseOutputAsync((WebSocketCloseStatus)code, reason, token);
                Interlocked.Add(ref backlog, -message?.Length ?? 0);
            }
        }
        catch (Exception error)
        {
            Abort(error);
        }
    }

    void Abort(Exception error)
    {
        sendError ??= error;
        socket.Abort();
    }

    async Task<WebSocketCloseArgs> ReceiveAll(CancellationToken token)
    {
        var message = new ArrayBufferWriter<byte>(bufferSize);
        while (true)
        {
            var part = await socket.ReceiveAsync(message.GetMemory(bufferSize), token);
            if (part.MessageType == WebSocketMessageType.Close) break;
            message.Advance(part.Count);
            if (message.WrittenCount > maxDataSize)
            {
                const WebSocketCloseStatus tooBig = WebSocketCloseStatus.MessageTooBig;
                string reason = $"The longest message is {maxDataSize} bytes";
                await socket.CloseOutputAsync(tooBig, reason, token);
                return new((ushort)tooBig, reason);
            }
            if (!part.EndOfMessage) continue;
            await received(message.WrittenSpan.ToArray());
            message.ResetWrittenCount();
        }
        var status = socket.CloseStatus ?? WebSocketCloseStatus.Empty;
        if (socket.State == System.Net.WebSockets.WebSocketState.CloseReceived) await socket.CloseOutputAsync(status, null, token);
        return new((ushort)status, socket.CloseStatusDescription);
    }

    /// <summary>A message, or without one the close frame.</summary>
    readonly record struct Outgoing(byte[]? Message, ushort CloseCode = 0, string? Reason = null);
}
