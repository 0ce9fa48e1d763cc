namespace Quillfen.Network.Sockets;

public enum WebSocketState
{
    None = 0,
    Openning = 1,
    Open = 2,
    Closing = 3,
    Closed = 4,
}
