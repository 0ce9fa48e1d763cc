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
public class WSProtocolBuilder(IWebSocketFactory sockets, ITickProvider ticks, TimeProvider time)
{
    SystemConnectionSettings settings = new();

    MessageToPackageMapper Mapper => field ??= CreateMapper();

    public WSProtocolBuilder SetSettings(SystemConnectionSettings settings)
    {
        ArgumentNullException.ThrowIfNull(settings);
        this.settings = settings;
        return this;
    }

    /// <summary>Teaches the connection one more message. Its name and its type must be new.</summary>
    public WSProtocolBuilder AddMessageMapper(ISingleMessageMapper mapper)
    {
        Mapper.Register(mapper);
        return this;
    }

    public WProtocolControllers Build()
    {
        var connecting = new TimeoutModule(ticks, time) { Timeout = settings.connectionTimeout };
        var disconnecting = new TimeoutModule(ticks, time) { Timeout = settings.disconnectionTimeout };
        var socket = new WSConnectionAdapter(sockets, ticks, connecting, disconnecting);
        var packages = new PackageDataConnection(socket);
        var channels = new MessageConnectionFactory(packages, Mapper, new(), new(packages));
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
        var requestIds = new MessageIdSource();
        var front = new FrontController(new(systemMessages, requestIds), systemConnection, channels);
        return new(systemConnection, front, socket, systemMessages, requestIds);
    }

    protected virtual MessageToPackageMapper CreateMapper() => DefaultCommands.CreateMapper();
}
