/*
 * Two messages end a back's channel: FrontController sends the empty FrontDisconnectMessage when
 * the client leaves, and reacts to FrontDisconnectedMessage by dropping the entry. The mapper here
 * serves the second, whose reason is its one parameter.
 */
using System.Buffers.Binary;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Fronts;

/// <summary>The client leaves a back.</summary>
public sealed class FrontDisconnectMessage : IWMessage;

/// <summary>The front has closed a back.</summary>
public sealed class FrontDisconnectedMessage(ushort disconnectReason) : IWMessage
{
    public readonly ushort disconnectReason = disconnectReason;

    public override string ToString() => $"FrontDisconnectedMessage: disconnect reason:{disconnectReason}";
}

public sealed class FrontDisconnectedMessageMapper() : SingleMessageMapper<FrontDisconnectedMessage>("front.disconnected")
{
    protected override void Serialize(FrontDisconnectedMessage message, WPackageBuilder payload) => payload.AddParameter(message.disconnectReason);

    protected override FrontDisconnectedMessage Deserialize(MessageData data)
    {
        var parameters = BinaryHelpers.ParseParametersFromData(data.Body, out _);
        if (parameters.Count != 1) throw new MessageMappingException($"Expected 1 parameter but got {parameters.Count}");
        // The reason is read high byte first, so 0x00 0x05 gives 5; bytes after the second are
        // ignored, and fewer than two throw.
        return new(BinaryPrimitives.ReadUInt16BigEndian(parameters[0].Span));
    }
}
