/*
 * Turns objects into JSON text or bytes and back with Newtonsoft.Json. Text goes through
 * JsonConvert, which gets the settings on each call, while JSON trees use one JsonSerializer that
 * is made on first need. Serialize and the generic Deserialize for bytes wrap errors in a
 * SerializationException; the text methods let those of the library through.
 */
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Utils;

namespace Quillfen.Stratum.Serialization;

/// <summary>JSON with one text encoding and one set of settings.</summary>
public class TallisJsonSerializer(JsonSerializerSettings? settings, Encoding? encoding = null)
{
    /// <summary>
    /// In this initializer the name means the constructor's parameter, but in the methods it means
    /// the field, so they have an encoding even when none was given.
    /// </summary>
    readonly Encoding encoding = encoding ?? Encoding.UTF8;
    JsonSerializer? jsonSerializer;

    public TallisJsonSerializer(bool prettyFormatting, Encoding? encoding = null)
        : this(new JsonSerializerSettings { Formatting = prettyFormatting ? Formatting.Indented : Formatting.None }, encoding) { }

    /// <summary>
    /// Takes over the settings when first used, so later changes to them don't reach it. Unlike
    /// JsonConvert, JsonSerializer.Create ignores JsonConvert.DefaultSettings.
    /// </summary>
    JsonSerializer Serializer => jsonSerializer ??= JsonSerializer.Create(settings);

    public byte[] Serialize(object? data)
    {
        // Only the byte version refuses null; SerializeString turns it into the text "null".
        if (data == null) throw new SerializationException("Object to serialize is NULL");
        try
        {
            return encoding.GetBytes(SerializeString(data));
        }
        catch (Exception error)
        {
            throw new SerializationException(error, "Failed to serialize {0}", data);
        }
    }

    /// <summary>
    /// A JToken is JSON already, so only the formatting of the settings is applied to it.
    /// </summary>
    public string SerializeString(object? data) => data is JToken token ? token.ToString(settings!.Formatting) : JsonConvert.SerializeObject(data, settings);
    /// <summary>
    /// The data must become a JSON object; a list or a plain number makes JObject.FromObject throw.
    /// </summary>
    public JObject SerializeJTree(object data) => JObject.FromObject(data, Serializer);

    /// <summary>Reads by the rules of the JSON package alone, without this serializer's settings.</summary>
    public object? Deserialize(byte[] data) => JsonConvert.DeserializeObject(encoding.GetString(data));

    /// <inheritdoc cref="Deserialize(byte[])"/>
    public object? Deserialize(byte[] data, Type type) => JsonConvert.DeserializeObject(encoding.GetString(data), type);

    public T? Deserialize<T>(byte[] data)
    {
        string text = encoding.GetString(data);
        try
        {
            return Deserialize<T>(text);
        }
        catch (Exception error)
        {
            // The text is passed as a value and not as part of the format, so the braces of the
            // JSON do no harm.
            throw new SerializationException(error, "Failed to deserialize {0} to object of type {1}", text, typeof(T).ReadableName());
        }
    }

    public T? Deserialize<T>(string text) => JsonConvert.DeserializeObject<T>(text, settings);

    /// <summary>
    /// Changes the given object in place; members that the JSON does not mention keep their values.
    /// </summary>
    public void Populate(string text, object target) => JsonConvert.PopulateObject(text, target, settings);

    public void Populate(JToken token, object target)
    {
        using var reader = token.CreateReader();
        Serializer.Populate(reader, target);
    }
}
