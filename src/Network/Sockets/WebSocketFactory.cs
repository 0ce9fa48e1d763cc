using Engine;
using Quillfen.Network.Base;

namespace Quillfen.Network.Sockets;

public sealed class WebSocketFactory : IWebSocketFactory, IDefaultBindGlobal
{
    public IWSConnection GetConnection(Uri uri, ITickProvider tickProvider) => new NetWS(new(uri), tickProvider);
}
