/*
 * Maps a single game command to a package and back, relying on the base class for the JSON. The
 * command's name doubles as the package's name.
 */
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;
using Quillfen.Stratum.Json;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

/// <summary>One envelope in a package that has the command's own name.</summary>
public sealed class WQvMessageMapper(IJsonParser parser) : EnvelopeMapper<QvMessage>(parser)
{
    protected override string Serialize(QvMessage message, WPackageBuilder payload)
    {
        // Checked before the payload is touched, so a nameless command fails with nothing written.
        string name = message.cmd_id ?? throw new MessageMappingException("A command needs a name");
        string text = Write(message, payload);
        if (IsEchoed(message)) EngineConsoleLogger.LogSend(text, Parser);
        return name;
    }

    public override QvMessage? Deserialize(MessageData data) => ReadEnvelope(data);
}
