using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.SystemMessages;

/// <summary>Resumes a connection on a new socket. The key is a credential: no text shows it.</summary>
public sealed class ReconnectMessage(byte[] reconnectKey) : IWMessage
{
    public readonly byte[] reconnectKey = reconnectKey;

    public override string ToString() => $"ReconnectMessage: ProtocolVersion={Protocol.ProtocolVersion}";
}

public sealed class ReconnectMessageMapper() : SingleMessageMapper<ReconnectMessage>("wconnection.reconnect")
{
    protected override void Serialize(ReconnectMessage message, WPackageBuilder payload) =>
        payload.AddParameter(Protocol.ProtocolVersion).SetBody(message.reconnectKey, WSupportedFormats.Raw);

    protected override ReconnectMessage Deserialize(MessageData data) => new(Protocol.ReadHandshake(data).ToArray());
}
