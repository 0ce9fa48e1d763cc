/*
 * Converts between JSON and objects in two ways. The serialize and deserialize pair uses the
 * settings below, with fields only and enumerations as camel-case names, while serializeNode and
 * the array method use the library's defaults.
 */
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Quillfen.Stratum.Json;

public class JsonParser : IJsonParser
{
    /// <summary>
    /// Shared by all calls, so the resolver can reuse what it has learned of each type.
    /// </summary>
    static readonly JsonSerializerSettings settings = new()
    {
        ContractResolver = new FieldsOnly(),
        Converters = { new StringEnumConverter(new CamelCaseNamingStrategy()) },
        DateParseHandling = DateParseHandling.None, // A player's name or message may look like a date.
    };

    public string serialize(object? item) => JsonConvert.SerializeObject(item, settings);
    public T? deserialize<T>(string json) => JsonConvert.DeserializeObject<T>(json, settings);
    public JObject serializeNode(object source) => JObject.FromObject(source);
    public JToken? deserializeObjectFromString(string json) => JsonConvert.DeserializeObject<JToken>(json);
    /// <summary>
    /// Printing the node and parsing it again makes the settings apply, which a direct ToObject
    /// would not.
    /// </summary>
    public T? deserializeObjectFromNode<T>(object source) => deserialize<T>((source as JObject)?.ToString()!);
    public T?[] deserializeObjectFromNodeArray<T>(object source) => [.. (source as JArray)!.Select(node => node.ToObject<T>())];

    sealed class FieldsOnly : DefaultContractResolver
    {
        /// <summary>
        /// Drops properties for reading as well as for writing.
        /// </summary>
        protected override List<MemberInfo> GetSerializableMembers(Type objectType) =>
            base.GetSerializableMembers(objectType).FindAll(member => member is FieldInfo);
    }
}
