using System.Text;
using Newtonsoft.Json;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Halden.Net;

/// <summary>The server's commands come in batches, a single one also without the list around it. Empty entries are skipped.</summary>
public sealed class WQvMessageSequanceMapper : GenericMapper<QvMessageSequance>
{
    public const string MessageName = "xserver.response";

    protected override string Serialize(QvMessageSequance message, WPackageBuilder payload)
    {
        payload.SetBody(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(message.messages)), WSupportedFormats.Json);
        return MessageName;
    }

    public override QvMessageSequance? Deserialize(MessageData data) =>
        !data.Body.IsEmpty && data.Body.Span[0] == '['
            ? EnvelopeReader.Read<List<QvMessage?>>(data) is { } messages ? new([.. messages.OfType<QvMessage>()]) : null
            : EnvelopeReader.Read<QvMessage>(data) is { } message ? new([message]) : null;
}
