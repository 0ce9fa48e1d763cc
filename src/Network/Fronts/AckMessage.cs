/*
 * Carries one text as the raw UTF-8 body of an "xserver.ack" message, which the mapper writes and
 * reads back.
 */
using System.Text;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Fronts;

/// <summary>A back is ready for commands.</summary>
public sealed class AckMessage(string message) : IWMessage
{
    public readonly string message = message;

    public override string ToString() => $"AckMessage: message: {message}";
}

public sealed class ACKMessagesMapper() : SingleMessageMapper<AckMessage>("xserver.ack")
{
    protected override void Serialize(AckMessage message, WPackageBuilder payload) =>
        payload.SetBody(Encoding.UTF8.GetBytes(message.message), WSupportedFormats.Raw);

    /// <summary>
    /// An empty body is refused with a MessageMappingException, so an AckMessage holding an empty
    /// text can be written but not read.
    /// </summary>
    protected override AckMessage Deserialize(MessageData data) =>
        data.Body.IsEmpty ? throw new MessageMappingException("Parse AckMessage failed") : new(data.Text);
}
