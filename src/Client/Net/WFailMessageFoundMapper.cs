/*
 * Turns the server's notice of an unreadable command into an ordinary error envelope, so that it
 * can travel on like another command. It works in the receiving direction and refuses to write.
 */
using Halden.Net.OlderCommands;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;
using Quillfen.Stratum.Json;

namespace Halden.Net;

/// <summary>A command that the server could not even read comes back as an error.</summary>
public sealed class WFailMessageFoundMapper(IJsonParser parser) : EnvelopeMapper<QvMessage>(parser)
{
    protected override string Serialize(QvMessage message, WPackageBuilder payload) => throw new NotSupportedException("We cant serialize duplicate");

    public override QvMessage? Deserialize(MessageData data)
    {
        if (Read<QvBaseErrorCommand>(data) is not { } fail) return null;
        // The notice's name becomes the error's text and its type is kept; nothing else is carried
        // over.
        var error = new QvBaseErrorCommand { error_msg = fail.name, type = fail.type };
        return new() { cmd_id = error.commandName, args = Parser.serializeNode(error) };
    }
}
