using Newtonsoft.Json.Linq;

namespace Quillfen.Stratum.Json;

/// <summary>Reads and writes the envelopes of messages. Data records have a mapper of their own.</summary>
public interface IJsonParser
{
    string serialize(object? item);
    T? deserialize<T>(string json);

    /// <summary>Unlike <see cref="serialize"/> it writes properties too, and enumerations as numbers.</summary>
    JObject serializeNode(object source);

    JToken? deserializeObjectFromString(string json);
    T? deserializeObjectFromNode<T>(object source);
    T?[] deserializeObjectFromNodeArray<T>(object source);
}
