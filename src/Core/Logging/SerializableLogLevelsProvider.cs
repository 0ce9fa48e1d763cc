/*
 * Maps tags to log levels in memory and converts the whole map to and from bytes. Try wraps any
 * failure of the serializer in a SerializationException that says which direction failed. Loading
 * replaces all levels instead of merging them.
 */
using Quillfen.Stratum.Serialization;

namespace Quillfen.Stratum.Logging;

/// <summary>A level for each tag, which can be kept as JSON.</summary>
public class SerializableLogLevelsProvider : ILogLevelsProvider
{
    readonly TallisJsonSerializer serializer = new(prettyFormatting: true);
    Dictionary<string, LogLevel> levels = [];

    public bool HasLogLevel(string tag) => levels.ContainsKey(tag);
    /// <summary>
    /// An unset tag counts as Info; HasLogLevel tells that apart from a tag set to Info.
    /// </summary>
    public LogLevel GetLogLevel(string tag) => levels.GetValueOrDefault(tag, LogLevel.Info);
    public void SetLogLevel(string tag, LogLevel level) => levels[tag] = level;
    public IEnumerable<string> GetTags() => levels.Keys;

    public byte[] GetData() => Try(() => serializer.Serialize(levels), "Serialization failed");
    /// <summary>
    /// The assignment comes last, so a failed read leaves the old levels in place; data that yields
    /// null gives an empty map.
    /// </summary>
    public void SetData(byte[] data) => levels = Try(() => serializer.Deserialize<Dictionary<string, LogLevel>>(data), "Deserialization failed") ?? [];

    public override string ToString() => string.Concat(levels.Select(static pair => $"TAG: {pair.Key,30}, LEVEL: {pair.Value,10}\n"));

    static T Try<T>(Func<T> work, string failure)
    {
        try
        {
            return work();
        }
        catch (Exception error)
        {
            throw new SerializationException(error, failure);
        }
    }
}
