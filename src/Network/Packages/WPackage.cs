using System.Text;

namespace Quillfen.Network.Packages;

/// <summary>
/// One message of the protocol: a header, parameters and a body.
/// Number 0 marks a system package, which is never numbered, acknowledged or sent again.
/// </summary>
public sealed class WPackage(
    ushort packageNum, ushort lastPackageNumber, uint commandId, ushort requestId, ushort channelId, ushort flags,
    ReadOnlyMemory<byte> data)
{
    public readonly ushort packageNum = packageNum;
    /// <summary>The last number that the sender has received: the protocol's acknowledgement.</summary>
    public ushort lastPackageNumber = lastPackageNumber;
    public readonly uint commandId = commandId;
    public readonly ushort requestId = requestId;
    public readonly ushort channelId = channelId;
    public readonly ushort flags = flags;
    /// <summary>The parameters, if any, then the body.</summary>
    public readonly ReadOnlyMemory<byte> data = data;

    public bool isSystem => packageNum == 0;
    public int DataFormat => flags & WPackageFlags.formatMask;

    public override string ToString() =>
        $"P_NUM: {packageNum} LP_NUM: {lastPackageNumber} ID: {commandId:X} REQ_ID: {requestId} CH_ID:{channelId} FLAGS: {flags:b} DATA: {DataText()}";

    string DataText() =>
        data.IsEmpty ? "N/A"
        : !isSystem && (DataFormat & (int)WSupportedFormats.Json) != 0 ? Encoding.UTF8.GetString(data.Span)
        : BitConverter.ToString(data.ToArray());
}
