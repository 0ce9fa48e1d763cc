/*
 * Supplies a delegate for each type that turns a JSON token into a boxed value of it. For looks
 * the type up in a shared table, and on a miss Build picks a reader by the shape of the type and
 * the table keeps it. Readers of collections fetch those of their elements once, while they are
 * built, and records go back to the parser. The parser is an argument of each call, so one cached
 * reader serves different parsers.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Numerics;
using Halden.Common;
using Newtonsoft.Json.Linq;

namespace Quillfen.Stratum.Data;

delegate object? ValueReader(DataParser parser, JToken token);

/// <summary>How a JSON value becomes a value of each kind that records may hold.</summary>
static class ValueReaders
{
    /// <summary>
    /// Starts with the kinds that need no building, and grows as For meets others. These entries
    /// are found before Build runs, so its rules don't apply to them.
    /// </summary>
    static readonly ConcurrentDictionary<Type, ValueReader> Known = new()
    {
        [typeof(bool)] = (_, token) => (bool)token,
        [typeof(int)] = (_, token) => (int)token,
        [typeof(float)] = (_, token) => (float)token,
        [typeof(long)] = (_, token) => (long)token,
        [typeof(uint)] = (_, token) => (uint)token,
        [typeof(double)] = (_, token) => (double)token,
        [typeof(string)] = (_, token) => (string?)token,
        [typeof(PlayerId)] = (_, token) => new PlayerId((long)token),
        [typeof(EntityId)] = (_, token) => new EntityId((uint)token),
        [typeof(CardId)] = (_, token) => new CardId(Text(token)),
        [typeof(Rgba)] = (_, token) => Color(token),
        [typeof(Vector2)] = (_, token) => new Vector2(Float(token, 0), Float(token, 1)),
        [typeof(Vector3)] = (_, token) => new Vector3(Float(token, 0), Float(token, 1), Float(token, 2)),
        [typeof(Int2)] = (_, token) => new Int2(Int(token, 0), Int(token, 1)),
        [typeof(Int3)] = (_, token) => new Int3(Int(token, 0), Int(token, 1), Int(token, 2)),
        [typeof(JObject)] = (_, token) => token.Type == JTokenType.Null ? null : (JObject)token,
    };

    /// <summary>
    /// Build calls back into this method for element types, which works because GetOrAdd runs the
    /// factory outside its locks. Two threads may build the same reader; one result is kept.
    /// </summary>
    public static ValueReader For(Type kind) => Known.GetOrAdd(kind, Build);

    static ValueReader Build(Type kind)
    {
        // Primitives in the table never get here. The others, such as byte, get a reader that
        // throws only when a value is read, so asking for a reader doesn't fail.
        if (kind.IsPrimitive) return (_, _) => throw new NotSupportedException("Unknown value type " + kind.Name);
        if (kind.IsEnum) return (_, token) => Enumeration(token, kind);
        if (typeof(Array).IsAssignableFrom(kind)) return ArrayOf(kind);
        if (kind.IsGenericType && kind.GetGenericTypeDefinition() == typeof(List<>)) return ListOf(kind);
        if (kind.IsGenericType && kind.GetGenericTypeDefinition() == typeof(Dictionary<,>)) return DictionaryOf(kind);
        if (Nullable.GetUnderlyingType(kind) is { } inner) return For(inner);
        // The members of a record aren't looked at here, so a record that holds a list of its own
        // kind doesn't recurse without end.
        if (typeof(IData).IsAssignableFrom(kind)) return (parser, token) => parser.Parse(token, kind);
        return (_, _) => throw new NotSupportedException("Unknown type " + kind.Name);
    }

    static ValueReader ArrayOf(Type kind)
    {
        // Array itself passes the test in Build but has no element type.
        if (kind.GetElementType() is not { } element) return (_, _) => throw new NotSupportedException($"Element type is null ({kind.FullName})");
        var read = For(element);
        return (parser, token) =>
        {
            var source = (JArray)token;
            var array = Array.CreateInstance(element, source.Count);
            for (int i = 0; i < array.Length; i++) array.SetValue(read(parser, source[i]), i);
            return array;
        };
    }

    static ValueReader ListOf(Type kind)
    {
        var read = For(kind.GenericTypeArguments[0]);
        return (parser, token) =>
        {
            // The non-generic interface fills a list whose element type is known only at run time;
            // Add throws if an item doesn't fit.
            var list = (IList)Activator.CreateInstance(kind)!;
            foreach (var item in (JArray)token) list.Add(read(parser, item));
            return list;
        };
    }

    static ValueReader DictionaryOf(Type kind)
    {
        var key = KeyOf(kind.GenericTypeArguments[0]);
        var value = For(kind.GenericTypeArguments[1]);
        return (parser, token) =>
        {
            var dictionary = (IDictionary)Activator.CreateInstance(kind)!;
            // Add throws when two names give the same key, as "1" and "01" do for int keys.
            foreach (var (name, item) in (JObject)token) dictionary.Add(key(parser, name)!, value(parser, item!));
            return dictionary;
        };
    }

    /// <summary>Member names are read like JSON strings.</summary>
    public static Func<DataParser, string, object?> KeyOf(Type kind)
    {
        if (kind == typeof(string)) return (_, name) => name;
        var read = For(kind);
        // Wrapping the name as a JSON string lets the ordinary reader convert it: "7" becomes 7
        // for an int key.
        return (parser, name) => read(parser, new JValue(name));
    }

    /// <summary>
    /// A JSON null casts to a null string and fails here, unlike in the reader for plain strings,
    /// which lets it through.
    /// </summary>
    static string Text(JToken token) => (string?)token ?? throw new FormatException("A text is missing");

    static object Enumeration(JToken token, Type kind)
    {
        // A number is taken as it is, even if no member has that value.
        if (token.Type == JTokenType.Integer) return Enum.ToObject(kind, (long)token);
        var names = EnumNames.Of(kind);
        string text = Text(token);
        if (!names.IsFlags || !text.Contains('|')) return Resolve(text);
        // Combines the parts bit by bit: for "A|B" with A = 1 and B = 4 the sum goes 0, 1, 5.
        return Enum.ToObject(kind, text.Split('|').Aggregate(0L, (bits, part) => bits | Convert.ToInt64(Resolve(part))));

        // A data name wins over a member's own name. Enum.Parse minds case and throws on a name it
        // doesn't know.
        object Resolve(string name) => names.FindDataName(name) ?? Enum.Parse(kind, name);
    }

    static Rgba Color(JToken token)
    {
        // The array form needs all four parts, as the nested ValueWriter writes them; a shorter
        // one throws.
        if (token is JArray parts) return new Rgba((float)parts[0], (float)parts[1], (float)parts[2], (float)parts[3]);
        string text = Text(token);
        return Rgba.TryParse(text, out var color) ? color : throw new FormatException($"Can't parse '{text}' to color");
    }

    /// <summary>
    /// A part left out counts as 0, so {"x": 3} reads as (3, 0).
    /// </summary>
    static float Float(JToken vector, int axis) => Part(vector, axis) is { } part ? (float)part : 0;
    static int Int(JToken vector, int axis) => Part(vector, axis) is { } part ? (int)part : 0;

    /// <summary>Vectors are [x, y] or {"x": x, "y": y}; only the second form may leave a part out.</summary>
    static JToken? Part(JToken vector, int axis) => vector is JArray parts ? parts[axis] : ((JObject)vector)["xyz"[axis].ToString()];
}
