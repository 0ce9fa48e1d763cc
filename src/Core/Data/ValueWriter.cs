using System.Collections;
using Halden.Common;
using Newtonsoft.Json.Linq;

namespace Quillfen.Stratum.Data;

/// <summary>How values of records become JSON.</summary>
/// <param name="nested">
/// Whether the result can be read again: a key like "client/icon" becomes the "icon" of a "client", a card keeps its
/// level, and a missing record is null, not an empty one. Colours are written too.
/// </param>
sealed class ValueWriter(bool nested)
{
    public static readonly ValueWriter Flat = new(nested: false), Nested = new(nested: true);

    /// <summary>A member that can't be written is logged and left out.</summary>
    public JObject Record(object record)
    {
        var json = new JObject();
        foreach (var field in DataField.Of(record.GetType()))
        {
            if (field.Ignore) continue;
            object? value = field.Member.GetValue(record);
            // In what a server writes, an array that is missing may mean something else than an empty one.
            if (nested && value is null && field.Type.IsArray) continue;
            try
            {
                if (nested) field.Place(json, Write(value, field.Type));
                else json[field.Key] = Write(value, field.Type);
            }
            catch (Exception failure)
            {
                DataLog.Error($"Failed to serialize value {value} to {field.Type} for {record.GetType()}", failure);
            }
        }
        return json;
    }

    public JToken Write(object? value, Type kind)
    {
        if (value is Enum member) return Enumeration(member);
        if (kind.IsArray) return List((Array?)value ?? throw new ArgumentNullException(nameof(value)), kind.GetElementType()!);
        if (kind.IsGenericType && kind.GetGenericTypeDefinition() == typeof(List<>))
            return value is null ? JValue.CreateNull() : List((IList)value, kind.GenericTypeArguments[0]);
        if (kind.IsGenericType && kind.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return Dictionary((IDictionary?)value ?? throw new ArgumentNullException(nameof(value)), kind.GenericTypeArguments);
        if (typeof(IData).IsAssignableFrom(kind)) return value is null ? MissingRecord() : Record(value);
        return value switch
        {
            EntityId id => id.Value,
            PlayerId id => id.Value,
            CardId { Level: > 0 } id when nested => $"{id.Value}|{id.Level}",
            CardId id => id.Value,
            Rgba color when nested => new JArray(color.R, color.G, color.B, color.A),
            Int2 pair => new JArray(pair.X, pair.Y),
            Int3 triple => new JArray(triple.X, triple.Y, triple.Z),
            JToken token => token,
            _ => new JValue(value),
        };
    }

    JToken MissingRecord() => nested ? JValue.CreateNull() : new JObject();

    static JToken Enumeration(Enum value)
    {
        var names = EnumNames.Of(value.GetType());
        return (names.IsFlags ? null : names.DataName(value)) ?? (JToken)Convert.ToInt32(value);
    }

    JArray List(IList items, Type element)
    {
        var array = new JArray();
        foreach (object? item in items) array.Add(Write(item, element));
        return array;
    }

    JObject Dictionary(IDictionary entries, Type[] kinds)
    {
        var json = new JObject();
        foreach (DictionaryEntry entry in entries)
            json.Add(Write(entry.Key, kinds[0]).ToString(), Write(entry.Value, kinds[1]));
        return json;
    }
}
