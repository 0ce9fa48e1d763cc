using Quillfen.Network.Base;

namespace Quillfen.Network.Sockets;

/// <summary>Makes a socket for each connection: a real one, or one in memory.</summary>
public interface IWebSocketFactory
{
    IWSConnection GetConnection(Uri uri, ITickProvider tickProvider);
}
