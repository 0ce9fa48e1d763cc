using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Stratum.Data;

/// <summary>
/// Maps JSON to typed records and back: data files, stored records and every command. A member that can't be read is
/// logged and keeps its default, so that one bad value never costs the rest.
/// </summary>
public sealed class DataParser
{
    readonly Dictionary<string, Type> types = [];
    bool isStrict;

    public DataParser()
    {
        var contracts = typeof(IData).Assembly;
        foreach (var module in AppDomain.CurrentDomain.GetAssemblies())
            if (module == contracts || module.GetReferencedAssemblies().Any(name => name.Name == contracts.GetName().Name))
                foreach (var type in Classes(module))
                    if (!type.IsAbstract && typeof(IData).IsAssignableFrom(type)) Register(type);
    }

    /// <summary>A parser for what a stranger sends: a member that can't be read is not logged but fails its record.</summary>
    public DataParser Strict()
    {
        var strict = (DataParser)MemberwiseClone();
        strict.isStrict = true;
        return strict;
    }

    /// <summary>The record class of this name; leading parts of its namespace may be left out.</summary>
    public Type? GetTypeByString(string name) => types.GetValueOrDefault(name);

    /// <summary>The keyed members of a record class, in the order in which they are read and written.</summary>
    public OrderedDictionary<DataNameAttribute, ReflectionField> GetDataFields(Type kind) =>
        new(DataField.Of(kind).Select(field => KeyValuePair.Create(field.Name, field.Member)));

    // Records

    public object? Parse(JToken token, Type kind)
    {
        if (token.Type == JTokenType.Null) return null;
        object record = Activator.CreateInstance(kind, nonPublic: true)!;
        if (token is JObject json) Fill(record, kind, json);
        if (record is ICustomData custom) Complete(custom, token);
        return record;
    }

    public T? Parse<T>(JToken token) => (T?)Parse(token, typeof(T));
    public T? Parse<T>(string json) => Parse<T>(ParseJson(json));

    /// <summary>Converts a value of any kind that a record may hold.</summary>
    public object? ParseData(JToken token, Type kind) => ValueReaders.For(kind)(this, token);

    public T? ParseData<T>(JToken token) => (T?)ParseData(token, typeof(T));

    // Records whose "type" names their class

    /// <summary>Nothing when the type is missing or unknown.</summary>
    public T? ParseWithType<T>(JToken token) where T : class
    {
        string? name = (string?)(token as JObject)?["type"];
        if (string.IsNullOrWhiteSpace(name))
        {
            DataLog.Error($"Object doesn't have a type\n{Placed(token)}");
            return null;
        }
        if (GetTypeByString(name.Trim()) is { } kind) return (T?)Parse(token, kind);
        DataLog.Error($"Type '{name.Trim()}' not found\n{token.Path}".TrimEnd());
        return null;
    }

    public T? ParseWithType<T>(string json) where T : class => ParseWithType<T>(ParseJson(json));

    public List<T> ParseListWithType<T>(JToken token, string name) where T : class =>
        [.. ParseArrayWithType<T>(token, name).OfType<T>()];

    /// <summary>The result is as long as the JSON array: an element without a known type is null in it.</summary>
    public T?[] ParseArrayWithType<T>(JToken token, string name) where T : class =>
        token[name] is JArray items ? [.. items.Select(ParseWithType<T>)] : throw new FormatException($"'{name}' is not a list");

    // Collections of records

    public List<T?> ParseList<T>(string json) => [.. ((JArray)ParseJson(json)).Select(Parse<T>)];

    public List<T?> ParseObjectList<T>(string json) => [.. ((JObject)ParseJson(json)).PropertyValues().Select(Parse<T>)];

    public List<T?> ParseObjectListWithType<T>(string json) where T : class
    {
        var list = new List<T?>();
        foreach (var item in ((JObject)ParseJson(json)).PropertyValues())
            Entry(item, () => list.Add(ParseWithType<T>(item)));
        return list;
    }

    /// <param name="parseWithType">The entries are of different classes, each named by its "type".</param>
    public Dictionary<TKey, TValue?> ParseDictionary<TKey, TValue>(string json, bool parseWithType = false)
        where TKey : notnull where TValue : class => ParseDictionary<TKey, TValue>(ParseJson(json), parseWithType);

    public Dictionary<TKey, TValue?> ParseDictionary<TKey, TValue>(JToken json, bool parseWithType = false)
        where TKey : notnull where TValue : class
    {
        var source = (JObject)json;
        var key = ValueReaders.KeyOf(typeof(TKey));
        var dictionary = new Dictionary<TKey, TValue?>(source.Count);
        foreach (var (name, item) in source)
            Entry(item!, () =>
            {
                var value = parseWithType ? ParseWithType<TValue>(item!) : Parse<TValue>(item!);
                dictionary.Add((TKey)key(this, name)!, value);
            });
        return dictionary;
    }

    // Commands

    /// <param name="name">The command's name on the wire.</param>
    /// <param name="args">Its arguments; a command without them fails.</param>
    public object? ParseCommand(string name, JToken? args, Type kind)
    {
        if (args is null) throw new FormatException($"Failed to parse command {name} of type {kind}: No root (args)");
        try
        {
            return Parse(args, kind);
        }
        catch (Exception failure)
        {
            DataLog.Error($"Failed to parse command {name} to {kind}:\n{args}", failure);
            return null;
        }
    }

    // Enums

    /// <summary>The member with this data name; unknown text gives the member with value 0.</summary>
    public T ParseEnum<T>(string text) where T : struct, Enum => (T?)EnumNames.Of(typeof(T)).Find(text) ?? default;

    /// <summary>The data name of a member, or its name when it has none.</summary>
    public string GetEnumDataName(Enum value) => value.ToDataName();

    // Writing

    public JObject SerializeToJObject(object record) => ValueWriter.Flat.Record(record);
    public JToken SerializeValue(object? value, Type kind) => ValueWriter.Flat.Write(value, kind);

    /// <summary>Writes a record so that the same class can read it: keys like "client/icon" become objects within objects.</summary>
    public JObject SerializeNested(object record) => ValueWriter.Nested.Record(record);
    public string Serialize(IData record) => SerializeToJObject(record).ToString();
    public string Serialize(Enum value) => SerializeValue(value, value.GetType()).ToString();
    public string Serialize<T>(IEnumerable<T> records) where T : IData => new JArray(records.Select(record => SerializeToJObject(record))).ToString();

    public string Serialize<T>(IReadOnlyDictionary<string, T> records) where T : IData =>
        new JObject(records.Select(entry => new JProperty(entry.Key, SerializeToJObject(entry.Value)))).ToString();

    /// <summary>JSON text as it stands: texts that look like dates remain texts.</summary>
    public static JToken ParseJson(string json)
    {
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        var token = JToken.ReadFrom(reader, new() { CommentHandling = CommentHandling.Ignore });
        while (reader.Read()) ; // Read throws when anything follows the value.
        return token;
    }

    /// <summary>The text of a file. Its name begins the path of each value, which is told when something is wrong with one.</summary>
    public static JToken ParseFile(string name, string json)
    {
        var named = new JObject { [name] = ParseJson(json) };
        return named[name]!;
    }

    void Fill(object record, Type kind, JObject json)
    {
        foreach (var field in DataField.Of(kind))
            try
            {
                field.Read(this, record, json);
            }
            catch (Exception failure) when (!isStrict)
            {
                DataLog.Error($"Can't set value for {field.Key} in {kind.FullName}\n{Placed(json)}", failure);
            }
    }

    void Complete(ICustomData record, JToken token)
    {
        try
        {
            record.Parse(this, token);
        }
        catch (Exception failure) when (!isStrict)
        {
            DataLog.Error($"Failed to parse custom data to {record.GetType()}:\n{Placed(token)}", failure);
        }
    }

    static void Entry(JToken item, Action add)
    {
        try
        {
            add();
        }
        catch (Exception failure)
        {
            DataLog.Error($"Failed to parse\n{Placed(item)}", failure);
        }
    }

    /// <summary>Its JSON, behind its path unless it is the whole.</summary>
    static string Placed(JToken token) => $"{token.Path} {token}".TrimStart();

    static Type[] Classes(Assembly module)
    {
        try
        {
            return module.GetTypes();
        }
        catch (ReflectionTypeLoadException)
        {
            return [];
        }
    }

    /// <summary>
    /// Registers the class under its full name and every shorter one, down to the plain class name. Of two classes with
    /// the same short name, the first keeps it.
    /// </summary>
    void Register(Type type)
    {
        string name = type.FullName!;
        while (types.TryAdd(name, type))
        {
            int dot = name.IndexOf('.');
            if (dot < 0) return;
            name = name[(dot + 1)..];
        }
        DataLog.Error("Failed to add data type: Duplicate " + type.FullName);
    }
}
