/*
 * Narrows a WMessageConnection to one type to send and one to receive. It has no Dispose:
 * disposing the connection drops its subscriptions.
 */
namespace Quillfen.Network.Messages;

/// <summary>A channel for those who know only one kind of message each way.</summary>
public sealed class TypedMessageFilter<TSend, TReceive> where TSend : IWMessage where TReceive : IWMessage
{
    readonly WMessageConnection connection;

    public TypedMessageFilter(WMessageConnection connection)
    {
        this.connection = connection;
        connection.OnError += error => OnError?.Invoke(error);
        connection.OnDataReceived += message =>
        {
            // Derived types and implementations of TReceive pass as well; other messages are
            // skipped without an error.
            if (message is TReceive known) OnDataReceived?.Invoke(known);
        };
    }

    public event Action<TReceive>? OnDataReceived;
    public event Action<Exception>? OnError;

    public void Send(TSend message) => connection.Send(message);
}
