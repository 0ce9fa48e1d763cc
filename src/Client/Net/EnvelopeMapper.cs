using System.Text;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;
using Quillfen.Stratum.Json;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

/// <summary>A mapper of packages whose body is JSON.</summary>
public abstract class EnvelopeMapper<T>(IJsonParser parser) : GenericMapper<T> where T : class, IWMessage
{
    /// <summary>Whether commands are logged: the game does so, the server does not.</summary>
    public bool Echoes { get; init; }

    protected IJsonParser Parser => parser;

    /// <summary>To log a command its text is read a second time, so the frequent commands of a match are left out.</summary>
    protected bool IsEchoed(QvMessage message) => Echoes && !EngineConsoleLogger.Ignore(message.cmd_id ?? "");

    /// <summary>Returns the text that was written.</summary>
    protected string Write(object body, WPackageBuilder payload)
    {
        string text = parser.serialize(body);
        payload.SetBody(Encoding.UTF8.GetBytes(text), WSupportedFormats.Json);
        return text;
    }

    /// <summary>None, after a line in the log, when the package holds nothing.</summary>
    protected TBody? Read<TBody>(MessageData data) where TBody : class
    {
        if (data.Body.IsEmpty)
        {
            EngineConsole.LogError($"Got package w/cmd_id {data.MessageName} without data");
            return null;
        }
        var read = parser.deserialize<TBody>(data.Text);
        if (read == null) EngineConsole.LogError($"Problems with serialization of QvMessage: {data.Text}");
        return read;
    }

    protected QvMessage? ReadEnvelope(MessageData data)
    {
        var message = Read<QvMessage>(data);
        if (message != null && IsEchoed(message)) EngineConsoleLogger.LogReceive(data.Text, parser);
        return message;
    }
}
