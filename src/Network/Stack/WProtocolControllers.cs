using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;

namespace Quillfen.Network.Stack;

/// <summary>The entrances of one connection's stack.</summary>
public sealed record WProtocolControllers(
    WSystemConnectionSM systemConnection, FrontController frontController,
    WSConnectionAdapter connectionSettings, WMessageConnection systemMessageConnection, MessageIdSource messageIdSource);
