using Quillfen.Network.Base;
using Quillfen.Network.Connection;
using Quillfen.Network.Delivery;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;

namespace Quillfen.Network.Stack;

/// <summary>
/// Puts one connection together, from the socket to the backs. The order matters: of each package first the numbering hears,
/// then the delivery, then the time limit, then the channels.
/// </summary>
public static class WSProtocolBuilder
{
    public static WProtocolControllers Build(
        MessageToPackageMapper mapper, SystemConnectionSettings settings,
        IWebSocketFactory sockets, ITickProvider ticks, TimeProvider time)
    {
        var connecting = new TimeoutModule(ticks, time) { Timeout = settings.connectionTimeout };
        var disconnecting = new TimeoutModule(ticks, time) { Timeout = settings.disconnectionTimeout };
        var socket = new WSConnectionAdapter(sockets, ticks, connecting, disconnecting);
        var packages = new PackageDataConnection(socket);
        var channels = new MessageConnectionFactory(packages, mapper, new(), new(packages));
        var systemMessages = channels.CreateConnection(0);
        var systemConnection = new WSystemConnectionSM(new()
        {
            Resender = new MessageResender(packages, channels.Incoming),
            ZombieTimeoutModule = new TimeoutModule(ticks, time),
            ServerTimeoutModule = new ConnectionTimeoutModule(packages, ticks, time),
            PingProvider = new PingProvider(systemMessages, packages, ticks, time),
            MessageIdSource = channels.Numbers,
            IncomingMessageCounter = channels.Incoming,
            ConnectionController = socket,
            SystemConnection = systemMessages,
            PackageConnection = packages,
            ConnectionSettings = settings,
        });
        return new(systemConnection, new FrontController(new(systemMessages, new()), systemConnection, channels), socket, systemMessages);
    }
}
