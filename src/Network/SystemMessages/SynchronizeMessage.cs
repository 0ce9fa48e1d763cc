using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.SystemMessages;

/// <summary>Begins a new connection.</summary>
public sealed class SynchronizeMessage : IWMessage
{
    public override string ToString() => $"SynchronizeMessage: ProtocolVersion={Protocol.ProtocolVersion}";
}

public sealed class SynchronizeMessageMapper() : SingleMessageMapper<SynchronizeMessage>("wconnection.synchronize")
{
    protected override void Serialize(SynchronizeMessage message, WPackageBuilder payload) => payload.AddParameter(Protocol.ProtocolVersion);

    protected override SynchronizeMessage Deserialize(MessageData data)
    {
        Protocol.ReadHandshake(data);
        return new();
    }
}
