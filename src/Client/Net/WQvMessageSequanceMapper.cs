/*
 * Maps a batch of commands to the one package name they share. Reading accepts a list or a lone
 * envelope and yields a batch in both cases, so the receiver handles one shape.
 */
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;
using Quillfen.Stratum.Json;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

/// <summary>The server's commands come in batches, a single one also without the list around it. Empty entries are skipped.</summary>
public sealed class WQvMessageSequanceMapper(IJsonParser parser) : EnvelopeMapper<QvMessageSequance>(parser)
{
    public const string MessageName = "xserver.response";

    protected override string Serialize(QvMessageSequance message, WPackageBuilder payload)
    {
        Write(message.messages, payload);
        return MessageName;
    }

    public override QvMessageSequance? Deserialize(MessageData data)
    {
        // The first byte decides: "[{...}]" is read as a list, "{...}" as one envelope.
        bool isList = data.Body.Span.StartsWith((byte)'[');
        if (!isList) return ReadEnvelope(data) is { } message ? QvMessageSequance.FromSingleMessage(message) : null;
        if (Read<List<QvMessage?>>(data) is not { } entries) return null;
        // Nulls fall out here: two commands around an empty entry give a batch of two, and an
        // empty list gives an empty batch, not null.
        var batch = new QvMessageSequance([.. entries.OfType<QvMessage>()]);
        if (batch.messages.Any(IsEchoed)) EngineConsoleLogger.LogReceiveSequance(data.Text, Parser);
        return batch;
    }
}
