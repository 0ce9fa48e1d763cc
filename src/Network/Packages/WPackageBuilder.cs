/*
 * Gathers the header fields, parameters and body of one package until Build makes a WPackage of
 * them. A mapper adds parameters and body, MessageToPackageMapper the command id, and
 * WMessageConnection the channel, numbers and request or response id. Flags are only ever added
 * with OR, so no call clears what another has set. Numbers that are not set stay 0.
 */
using System.Buffers.Binary;

namespace Quillfen.Network.Packages;

/// <summary>Writes one package. A refused call leaves it as it was.</summary>
public sealed class WPackageBuilder
{
    /// <summary>
    /// Four bits for the format and twelve above them: 4095 shifted by four is 65520, which still
    /// fits a ushort.
    /// </summary>
    const int maxFormat = 15, maxExtensionFlags = 4095;

    readonly List<byte[]> parameters = [];
    ushort packageNumber, lastPackageNumber, requestId, channelId, flags;
    uint commandId;
    ReadOnlyMemory<byte> body;

    /// <summary>
    /// Tells a request from a response, since both keep their id in requestId.
    /// </summary>
    bool IsRequest => (flags & WPackageFlags.responseExpectedMask) != 0;

    public WPackageBuilder SetPackageNumber(ushort number)
    {
        packageNumber = number;
        return this;
    }

    public WPackageBuilder SetLastPackageNumber(ushort number)
    {
        lastPackageNumber = number;
        return this;
    }

    public WPackageBuilder SetCommandId(uint id)
    {
        commandId = id;
        return this;
    }

    public WPackageBuilder SetChannel(ushort channel)
    {
        channelId = channel;
        return this;
    }

    /// <summary>Makes the package a request, which is answered under the same id.</summary>
    public WPackageBuilder SetRequestId(ushort id)
    {
        if (id == 0) throw new ArgumentException("Request Id cannot be zero");
        if (IsRequest) throw new InvalidOperationException("Multiple set Request Id for package");
        if (requestId != 0) throw new InvalidOperationException("Try to set the requestId after setting the responseId!");
        requestId = id;
        // This flag makes the receiver raise OnRequest instead of OnResponse.
        flags |= WPackageFlags.responseExpectedMask;
        return this;
    }

    /// <summary>Makes the package the answer to the request with this id.</summary>
    public WPackageBuilder SetResponseId(ushort id)
    {
        if (id == 0) throw new ArgumentException("Response Id cannot be zero");
        if (IsRequest) throw new InvalidOperationException("Try to set the responseId after setting the requestId!");
        if (requestId != 0) throw new InvalidOperationException("Multiple set Response Id for package");
        // The flag stays clear on purpose: a nonzero id without it is what marks a response.
        requestId = id;
        return this;
    }

    public WPackageBuilder AddParameter(ushort value)
    {
        byte[] bytes = new byte[2];
        BinaryPrimitives.WriteUInt16BigEndian(bytes, value);
        return AddParameter(bytes);
    }

    public WPackageBuilder AddParameter(uint value)
    {
        byte[] bytes = new byte[4];
        // Big-endian like the header: 258 becomes 00 00 01 02.
        BinaryPrimitives.WriteUInt32BigEndian(bytes, value);
        return AddParameter(bytes);
    }

    public WPackageBuilder AddParameter(byte[] parameter)
    {
        if (parameter.Length == 0) throw new ArgumentException("parameter cannot be empty");
        // Count and length are each written as one byte, so 255 is the limit for both.
        if (parameters.Count == byte.MaxValue) throw new ArgumentException("Parameter Count is out of range");
        if (parameter.Length > byte.MaxValue) throw new ArgumentException("Parameter length is out of range");
        // Keeps the caller's array, which must not change before Build.
        parameters.Add(parameter);
        flags |= WPackageFlags.argumetsExpectedFlag;
        return this;
    }

    public WPackageBuilder SetBody(ReadOnlyMemory<byte> bodyData, WSupportedFormats format)
    {
        if (bodyData.IsEmpty) throw new ArgumentException("bodyData cannot be empty");
        // An empty body means none was set, which is why empty data is refused above. One body
        // also means that the format bits are set only once.
        if (!body.IsEmpty) throw new InvalidOperationException("BodyData is already setted");
        if ((int)format is < 0 or > maxFormat)
            throw new ArgumentOutOfRangeException(nameof(format), $"DataType max number is {maxFormat}, but was: {(int)format} fix WSupportedFormats enum!");
        body = bodyData;
        flags |= (ushort)format;
        return this;
    }

    /// <summary>The twelve bits above the body's format, without the two that this class sets itself.</summary>
    public WPackageBuilder AddExtensionFlags(ushort extension)
    {
        if (extension > maxExtensionFlags)
            throw new ArgumentOutOfRangeException(nameof(extension), $"Extension flags max number is: {maxExtensionFlags} but was{extension}");
        // The low two bits would land on 0x10 and 0x20 after the shift. The smallest extension
        // allowed besides 0 is 4, which becomes 0x40.
        if ((extension & 3) != 0) throw new ArgumentException("ExtensionFlags cannot contains be argument flag or response flags");
        flags |= (ushort)(extension << 4);
        return this;
    }

    /// <summary>
    /// Without parameters the body goes out alone, with no count byte, and shares the memory given
    /// to SetBody.
    /// </summary>
    public WPackage Build() => new(packageNumber, lastPackageNumber, commandId, requestId, channelId, flags, parameters.Count == 0 ? body : JoinData());

    byte[] JoinData()
    {
        // One byte for the count and one for each length: parameters of 2 and 4 bytes with a body
        // of 3 take 1 + 3 + 5 + 3 = 12.
        byte[] data = new byte[1 + parameters.Sum(parameter => 1 + parameter.Length) + body.Length];
        int position = 0;
        data[position++] = (byte)parameters.Count;
        foreach (byte[] parameter in parameters)
        {
            data[position++] = (byte)parameter.Length;
            parameter.CopyTo(data, position);
            position += parameter.Length;
        }
        body.Span.CopyTo(data.AsSpan(position));
        return data;
    }
}
