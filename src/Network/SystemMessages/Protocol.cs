using System.Buffers.Binary;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.SystemMessages;

public static class Protocol
{
    public const ushort ProtocolVersion = 2;

    /// <summary>The body behind the version that both handshakes begin with.</summary>
    internal static ReadOnlyMemory<byte> ReadHandshake(MessageData data)
    {
        var parameters = BinaryHelpers.ParseParametersFromData(data.Body, out var body);
        if (parameters.Count != 1 || BinaryPrimitives.ReadUInt16BigEndian(parameters[0].Span) != ProtocolVersion)
            throw new MessageMappingException($"The protocol's version is {ProtocolVersion}");
        return body;
    }
}
