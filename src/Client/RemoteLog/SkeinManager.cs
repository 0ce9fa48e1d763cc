/*
 * Puts a readable head of fields before a log's text and passes the whole to the backend with the
 * configured project and version. The head is a JSON object with the entry's fields first, then
 * the version, then the package versions, which are read once during construction. Raw bytes get
 * no head and go on as they are. A failure while writing the head does not stop the log.
 */
using Engine;
using Newtonsoft.Json;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;
using Quillfen.Stratum.Utils;

namespace Halden.RemoteLog;

public interface ISkeinManager
{
    MarloTask<SendSkeinResult> Send(LogEntry entry);
    MarloTask<SendSkeinResult> Send(byte[] logBody, string? type, string? uid);
}

/// <summary>Writes what is known about a log before its text and sends both.</summary>
public sealed class SkeinManager(SkeinConfig config, ISkeinBackend backend) : ISkeinManager
{
    readonly SkeinConfig config = config.CheckArgumentForNull(nameof(config));
    readonly ISkeinBackend backend = backend.CheckArgumentForNull(nameof(backend));
    /// <summary>
    /// Field initializers run in order, so a null config is reported by the check above before it
    /// is read here.
    /// </summary>
    readonly List<KeyValuePair<string, string>> packagesVersions = config.IncludePackageVersions ? ReadVersions() : [];

    public MarloTask<SendSkeinResult> Send(LogEntry entry)
    {
        EngineConsole.Log("skeinManager Send");
        IEnumerable<KeyValuePair<string, string>> fields = entry;
        if (!string.IsNullOrEmpty(config.Version)) fields = fields.Append(new("version", config.Version));
        // The last match wins, whatever its case: "uid" = 1 followed by "UID" = 2 gives 2. Without
        // a match the default pair has a null value, and so the uid is null.
        string? uid = entry.LastOrDefault(field => "uid".Equals(field.Key, StringComparison.OrdinalIgnoreCase)).Value;
        string head = Write(fields.Concat(packagesVersions));
        EngineConsole.Log("skeinManager backend send");
        return backend.Send(config.ProjectName, $"{head}\n\n{entry.Body}", entry.Type, uid, config.Version);
    }

    public MarloTask<SendSkeinResult> Send(byte[] logBody, string? type, string? uid)
    {
        if (logBody is not { Length: > 0 }) throw new ArgumentNullException(nameof(logBody));
        return backend.Send(config.ProjectName, logBody, type, uid, config.Version);
    }

    /// <summary>Every value of the text with the name of its property.</summary>
    public static List<KeyValuePair<string, string>> GetVersionsFromStream(string text)
    {
        var versions = new List<KeyValuePair<string, string>>();
        string name = "";
        using var reader = new JsonTextReader(new StringReader(text));
        while (reader.Read())
        {
            // The name is kept until the next one, so {"a": ["1", "2"]} gives a = 1 and a = 2.
            // Brackets and JSON nulls have no value and are passed over.
            if (reader.TokenType == JsonToken.PropertyName) name = (string)reader.Value!;
            else if (reader.Value != null) versions.Add(new(name, reader.Value.ToString()!));
        }
        return versions;
    }

    /// <summary>Names may repeat, so no JSON object would do.</summary>
    static string Write(IEnumerable<KeyValuePair<string, string>> fields)
    {
        var text = new StringWriter { NewLine = "\n" };
        using var json = new JsonTextWriter(text) { Formatting = Formatting.Indented, AutoCompleteOnClose = false };
        try
        {
            json.WriteStartObject();
            foreach (var (key, value) in fields)
            {
                // A null key is raised as a JsonWriterException so that the catch below takes it
                // and the log is still sent.
                json.WritePropertyName(key ?? throw new JsonWriterException("A field has no key"));
                json.WriteValue(value);
            }
            json.WriteEndObject();
            EngineConsole.Log("skeinManager WriteEndObject");
        }
        catch (JsonException error)
        {
            // The log matters more than its fields.
            EngineConsole.LogError($"skeinManager send exception {error}");
            // What was written before the failure stays, and the error follows it, so the head may
            // be an unfinished object with an exception's text behind it.
            text.Write(error);
        }
        return text.ToString();
    }

    /// <summary>
    /// Malformed JSON costs only the versions, and the manager is still built. Other exceptions
    /// leave the constructor.
    /// </summary>
    static List<KeyValuePair<string, string>> ReadVersions()
    {
        try
        {
            return GetVersionsFromStream(Assets.Text("UsedPacketsDump") ?? "");
        }
        catch (JsonException error)
        {
            EngineConsole.LogWarning(error.ToString());
            return [];
        }
    }
}
