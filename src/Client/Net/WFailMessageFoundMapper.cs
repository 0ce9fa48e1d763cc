using Newtonsoft.Json.Linq;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Halden.Net;

/// <summary>A command that the server could not even read comes back as an error.</summary>
public sealed class WFailMessageFoundMapper : GenericMapper<QvMessage>
{
    protected override string Serialize(QvMessage message, WPackageBuilder payload) => throw new NotSupportedException("We cant serialize duplicate");

    public override QvMessage? Deserialize(MessageData data) =>
        EnvelopeReader.Read<JObject>(data) is { } fail
            ? new() { cmd_id = "xclient.error", args = new JObject { ["error_msg"] = fail["name"], ["type"] = fail["type"] } }
            : null;
}
