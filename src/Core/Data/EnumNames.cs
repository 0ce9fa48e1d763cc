using System.Collections.Concurrent;
using System.Reflection;

namespace Quillfen.Stratum.Data;

/// <summary>The members of one enum and their names in JSON.</summary>
sealed class EnumNames
{
    static readonly ConcurrentDictionary<Type, EnumNames> Known = new();

    readonly (string Member, string? DataName, object Value)[] members;

    EnumNames(Type type)
    {
        members = [.. type.GetFields(BindingFlags.Public | BindingFlags.Static)
            .OrderBy(field => field.MetadataToken)
            .Select(field => (field.Name, field.GetCustomAttribute<DataNameAttribute>()?.Key, field.GetValue(null)!))];
        IsFlags = type.IsDefined(typeof(FlagsAttribute));
    }

    public bool IsFlags { get; }

    public static EnumNames Of(Type type) => Known.GetOrAdd(type, key => new EnumNames(key));

    /// <summary>The value of the member with this data name. Only a member without a data name is found by its own name.</summary>
    public object? Find(string text) =>
        Array.Find(members, member => (member.DataName ?? member.Member) == text).Value;

    public object? FindDataName(string text) => Array.Find(members, member => member.DataName == text).Value;

    /// <summary>The data name of a member, or nothing when it has none; a value that is no member fails.</summary>
    public string? DataName(object value)
    {
        string? text = value.ToString();
        int index = Array.FindIndex(members, member => member.Member == text);
        return index >= 0 ? members[index].DataName : throw new ArgumentException($"Can't convert {text} to data type {value.GetType().Name}");
    }
}
