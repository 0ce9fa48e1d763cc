using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.SystemMessages;

/// <summary>Ends the handshake. Without a key the client keeps the one that it has.</summary>
public sealed class AcknowledgeMessage(byte[]? reconnectKey) : IWMessage
{
    public readonly byte[]? reconnectKey = reconnectKey;

    public override string ToString() => $"AcknowledgeMessage: {(reconnectKey == null ? "NA" : "with a key")}";
}

public sealed class AcknowledgeMessageMapper() : SingleMessageMapper<AcknowledgeMessage>("wconnection.acknowledge")
{
    protected override void Serialize(AcknowledgeMessage message, WPackageBuilder payload)
    {
        if (message.reconnectKey is { } key) payload.SetBody(key, WSupportedFormats.Raw);
    }

    protected override AcknowledgeMessage Deserialize(MessageData data) => new(data.Body.IsEmpty ? null : data.Body.ToArray());
}
