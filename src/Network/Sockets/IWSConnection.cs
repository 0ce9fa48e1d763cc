namespace Quillfen.Network.Sockets;

/// <summary>One socket, for one connection. All its events are raised on the thread that owns it; after the end there are none.</summary>
public interface IWSConnection : IDataConnection, IDisposable
{
    event Action? OnOpened;
    event Action<WebSocketCloseArgs>? OnClosed;

    WebSocketState State { get; }

    void Open();
    void Close(ushort code = 1000, string? message = null);
}
