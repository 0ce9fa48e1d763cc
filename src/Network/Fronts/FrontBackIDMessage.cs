/*
 * Tells which channel the front gave to a back; FrontController takes it as the successful answer
 * to a FrontConnectMessage. The mapper carries the number as the one parameter of the package.
 */
using System.Buffers.Binary;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Fronts;

/// <summary>The front has connected a back: this is its channel.</summary>
public sealed class FrontBackIDMessage(ushort channelId) : IWMessage
{
    /// <summary>
    /// Zero is refused here, so a received 0 also throws from Deserialize, as an
    /// ArgumentOutOfRangeException.
    /// </summary>
    public readonly ushort channelId = channelId != 0 ? channelId : throw new ArgumentOutOfRangeException(nameof(channelId), "channelId cannot be null");

    public override string ToString() => $"FrontBackIDMessage: backId:{channelId}";
}

public sealed class FrontBackIDMessageMapper() : SingleMessageMapper<FrontBackIDMessage>("front.back_id")
{
    protected override void Serialize(FrontBackIDMessage message, WPackageBuilder payload) => payload.AddParameter(message.channelId);

    protected override FrontBackIDMessage Deserialize(MessageData data)
    {
        var parameters = BinaryHelpers.ParseParametersFromData(data.Body, out _);
        if (parameters.Count != 1) throw new MessageMappingException($"Wait 1 parameter but was {parameters.Count}");
        // High byte first: 0x01 0x02 gives channel 258. A parameter shorter than two bytes throws.
        return new(BinaryPrimitives.ReadUInt16BigEndian(parameters[0].Span));
    }
}
