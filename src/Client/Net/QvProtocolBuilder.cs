using Quillfen.Network.Base;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;
using Quillfen.Network.Stack;
using Quillfen.Stratum.Json;

namespace Halden.Net;

/// <summary>Builds a connection that also knows the game's envelopes, and logs them.</summary>
public sealed class QvProtocolBuilder(IJsonParser jsonParser, IWebSocketFactory sockets, ITickProvider ticks, TimeProvider time)
    : WSProtocolBuilder(sockets, ticks, time)
{
    protected override MessageToPackageMapper CreateMapper() => QvProtocol.CreateMapper(jsonParser, echoes: true);
}
