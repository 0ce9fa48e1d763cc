/*
 * Carries plain bytes under a name that is chosen per message, not per class. The mapper puts
 * messagePrefix before the name when sending and cuts it off when receiving.
 */
using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>Bytes under a name, for messages without a class of their own.</summary>
public sealed record RawDataMessage(string Name, byte[] Data) : IWMessage;

public sealed class RawDataMessageMapper(WSupportedFormats dataType, string messagePrefix) : GenericMapper<RawDataMessage>
{
    protected override string Serialize(RawDataMessage message, WPackageBuilder payload)
    {
        payload.SetBody(message.Data, dataType);
        return messagePrefix + message.Name;
    }

    /// <summary>
    /// With the prefix "raw/", the name "x" travels as "raw/x" and is cut from index 4. ToArray
    /// gives the message its own copy of the bytes.
    /// </summary>
    public override RawDataMessage Deserialize(MessageData data) => new(data.MessageName[messagePrefix.Length..], data.Body.ToArray());
}
