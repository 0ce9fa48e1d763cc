using Quillfen.Network.Messages;

namespace Halden.Net;

/// <summary>Envelopes that came in one package.</summary>
public sealed record QvMessageSequance(IReadOnlyList<QvMessage> messages) : IWMessage
{
    public static QvMessageSequance FromSingleMessage(QvMessage message) => new([message]);
}
