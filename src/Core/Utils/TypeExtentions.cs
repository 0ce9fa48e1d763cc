/*
 * Turns a runtime type into source-like text: keywords for the built-in types, and type arguments
 * in angle brackets, each named by the same method in turn.
 */
namespace Quillfen.Stratum.Utils;

/// <summary>Names types as a programmer writes them.</summary>
public static class TypeExtentions
{
    /// <summary>
    /// Keys are names without a namespace, as Type.Name gives them.
    /// </summary>
    static readonly Dictionary<string, string> keywords = new()
    {
        ["String"] = "string",
        ["Boolean"] = "bool",
        ["Byte"] = "byte",
        ["Char"] = "char",
        ["Decimal"] = "decimal",
        ["Double"] = "double",
        ["Single"] = "float",
        ["Int32"] = "int",
        ["SByte"] = "sbyte",
        ["UInt32"] = "uint",
        ["UInt64"] = "ulong",
        ["UInt16"] = "ushort",
        ["Int16"] = "short",
        ["Int64"] = "long",
    };

    public static string ReadableName(this Type type)
    {
        if (type == typeof(void)) return "void";
        if (type == typeof(object)) return "object";
        string name = type.Name.EndsWith('&') ? $"ref {type.Name[..^1]}" : type.Name;
        if (!type.IsGenericType) return ValueTypeNameToKeyword(name);
        // Arguments may be generic themselves: a Dictionary of string and List of int becomes
        // "Dictionary<string, List<int>>". The name's own "`2", the count of its parameters, is
        // cut off below.
        string arguments = string.Join(", ", type.GetGenericArguments().Select(ReadableName));
        return $"{name.Split('`')[0]}<{arguments}>";
    }

    /// <summary>
    /// A name without a keyword comes back unchanged.
    /// </summary>
    public static string ValueTypeNameToKeyword(string name) => keywords.GetValueOrDefault(name, name);
}
