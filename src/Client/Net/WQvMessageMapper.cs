using System.Text;
using Newtonsoft.Json;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Halden.Net;

/// <summary>One envelope in a package that has the command's own name.</summary>
public sealed class WQvMessageMapper : GenericMapper<QvMessage>
{
    protected override string Serialize(QvMessage message, WPackageBuilder payload)
    {
        payload.SetBody(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(message)), WSupportedFormats.Json);
        return message.cmd_id ?? throw new MessageMappingException("A command needs a name");
    }

    public override QvMessage? Deserialize(MessageData data) => EnvelopeReader.Read<QvMessage>(data);
}
