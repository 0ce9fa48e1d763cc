/*
 * Ties a member marked with DataNameAttribute to its place in JSON. Of builds the table of a
 * record class by reflection once and caches it; DataParser then calls Read for each entry. Read
 * finds the token, converts it with the reader chosen for the member's type and sets the member.
 * Failures go up to the parser, which logs or rethrows them.
 */
using System.Collections.Concurrent;
using System.Reflection;
using Newtonsoft.Json.Linq;

namespace Quillfen.Stratum.Data;

/// <summary>One keyed member of a record class.</summary>
sealed class DataField
{
    /// <summary>
    /// Private members that a base class declares are not among those found with these flags.
    /// </summary>
    const BindingFlags OfRecord = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    static readonly ConcurrentDictionary<Type, DataField[]> Tables = new();

    readonly string[] path;
    readonly ValueReader read;

    DataField(DataNameAttribute name, ReflectionField member)
    {
        Name = name;
        Member = member;
        path = name.Key.Split('/');
        read = ValueReaders.For(member.Type);
    }

    public DataNameAttribute Name { get; }
    public ReflectionField Member { get; }
    public string Key => Name.Key;
    public bool Ignore => Name.Ignore;
    public Type Type => Member.Type;

    /// <summary>The keyed members in the order in which they are read and written: fields, then properties.</summary>
    public static DataField[] Of(Type record) => Tables.GetOrAdd(record, Build);

    static DataField[] Build(Type record)
    {
        DataField[] fields =
        [
            .. from field in record.GetFields(OfRecord)
               let name = field.GetCustomAttribute<DataNameAttribute>()
               where name is not null
               select new DataField(name, new FieldReflectionField(field)),
            .. from property in record.GetProperties(OfRecord)
               let name = property.GetCustomAttribute<DataNameAttribute>()
               where name is not null
               select new DataField(name, new PropertyReflectionField(property)),
        ];
        // Ignore is part of the comparison, so a member that is read here may share its key with
        // one that the record reads itself.
        var twice = fields.GroupBy(field => (field.Key, field.Ignore)).FirstOrDefault(same => same.Count() > 1);
        return twice is null ? fields : throw new InvalidOperationException($"Two members of {record} have the key '{twice.Key.Key}'");
    }

    public void Read(DataParser parser, object record, JObject json)
    {
        // A missing token leaves the member's default, but a JSON null is a token and goes to the
        // reader.
        if (!Ignore && Find(json) is { } token) Member.SetValue(record, read(parser, token));
    }

    /// <summary>Puts a value where <see cref="Read"/> looks for it.</summary>
    public void Place(JObject json, JToken value)
    {
        foreach (string segment in path[..^1])
        {
            // Creates only what is missing, so "client/icon" and "client/name" end up in the same
            // "client" object. A segment that already holds something other than an object makes
            // the cast throw.
            json[segment] ??= new JObject();
            json = (JObject)json[segment]!;
        }
        json[path[^1]] = value;
    }

    /// <summary>Looks the last part of the key up in the innermost object of its path that exists.</summary>
    JToken? Find(JObject json)
    {
        for (int i = 0; i < path.Length - 1; i++)
        {
            // A missing segment ends the descent, so "client/icon" also finds a plain "icon" at
            // the level reached. A segment that is there but is no object, even null, finds
            // nothing.
            if (json[path[i]] is not { } next) break;
            if (next is not JObject inner) return null;
            json = inner;
        }
        return json[path[^1]];
    }
}
