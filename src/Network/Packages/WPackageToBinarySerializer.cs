/*
 * Converts a WPackage to the bytes of one binary message and back, for PackageDataConnection. Both
 * methods must keep the same offsets: 0 number, 2 last number, 4 command id, 8 request id, 10
 * channel, 12 flags, 14 data. There is no length field, since the data runs to the end of the
 * message.
 */
using System.Buffers.Binary;

namespace Quillfen.Network.Packages;

/// <summary>Packages as bytes: a header of fourteen, every number big-endian, then the data.</summary>
public static class WPackageToBinarySerializer
{
    const int headerLength = 14;

    public static byte[] SerializeToBinary(WPackage package)
    {
        // The array need not be zeroed, because the header and the data overwrite every byte.
        byte[] bytes = GC.AllocateUninitializedArray<byte>(headerLength + package.data.Length);
        BinaryPrimitives.WriteUInt16BigEndian(bytes, package.packageNum);
        BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(2), package.lastPackageNumber);
        BinaryPrimitives.WriteUInt32BigEndian(bytes.AsSpan(4), package.commandId);
        BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(8), package.requestId);
        BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(10), package.channelId);
        BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(12), package.flags);
        package.data.Span.CopyTo(bytes.AsSpan(headerLength));
        return bytes;
    }

    /// <summary>The package keeps the bytes: they must not change any more.</summary>
    public static WPackage DeserealizeFromBinary(ReadOnlyMemory<byte> bytes)
    {
        // Exactly fourteen bytes are valid and give empty data. PackageDataConnection reports this
        // exception through OnError and drops the message.
        if (bytes.Length < headerLength) throw new PackageParseException("Cannot Parse message header");
        var header = bytes.Span;
        return new(
            BinaryPrimitives.ReadUInt16BigEndian(header),
            BinaryPrimitives.ReadUInt16BigEndian(header[2..]),
            BinaryPrimitives.ReadUInt32BigEndian(header[4..]),
            BinaryPrimitives.ReadUInt16BigEndian(header[8..]),
            BinaryPrimitives.ReadUInt16BigEndian(header[10..]),
            BinaryPrimitives.ReadUInt16BigEndian(header[12..]),
            bytes[headerLength..]);
    }
}
