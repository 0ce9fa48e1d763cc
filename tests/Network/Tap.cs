/*
 * Wraps a socket factory so that a test can watch a client's traffic: each connection it hands out
 * passes opening, closing, state and disposal to the real one, shows outgoing bytes to one
 * callback and lets another replace incoming bytes.
 */
using Quillfen.Network.Base;
using Quillfen.Network.Sockets;

namespace Tests;

/// <summary>Sees what goes through a client's sockets and may change what comes.</summary>
sealed class Tap(IWebSocketFactory sockets, Action<byte[]> sent, Func<byte[], byte[]> received) : IWebSocketFactory
{
    /// <summary>Where the last socket led.</summary>
    public Uri? Address { get; private set; }

    public IWSConnection GetConnection(Uri uri, ITickProvider tickProvider)
    {
        Address = uri;
        return new Socket(sockets.GetConnection(uri, tickProvider), sent, received);
    }

    sealed class Socket : IWSConnection
    {
        readonly IWSConnection inner;
        readonly Action<byte[]> sent;

        public Socket(IWSConnection inner, Action<byte[]> sent, Func<byte[], byte[]> received)
        {
            this.inner = inner;
            this.sent = sent;
            // Without a listener nothing to the right of the ?. is evaluated, so received is
            // called only for messages that somebody hears.
            inner.OnDataReceived += message => OnDataReceived?.Invoke(received(message));
        }

        public event Action<byte[]>? OnDataReceived;
        public event Action? OnOpened { add => inner.OnOpened += value; remove => inner.OnOpened -= value; }
        public event Action<WebSocketCloseArgs>? OnClosed { add => inner.OnClosed += value; remove => inner.OnClosed -= value; }

        public WebSocketState State => inner.State;
        public void Open() => inner.Open();
        public void Close(ushort code, string? message) => inner.Close(code, message);
        public void Dispose() => inner.Dispose();

        public void Send(byte[] data)
        {
            // The callback gets the very array that goes out next, before inner has it.
            sent(data);
            inner.Send(data);
        }
    }
}
