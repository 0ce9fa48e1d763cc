using Quillfen.Network.Base;

namespace Quillfen.Network.Sockets;

public sealed class WebSocketFactory : IWebSocketFactory
{
    public IWSConnection GetConnection(Uri uri, ITickProvider tickProvider) => new NetWS(new(uri), tickProvider);
}
