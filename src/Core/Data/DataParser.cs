using System.Reflection;

namespace Quillfen.Stratum.Data;

/// <summary>Maps JSON to typed records and back: data files, stored records and every command.</summary>
public sealed class DataParser
{
    /// <summary>The member with this data name; unknown text gives the member with value 0.</summary>
    public T ParseEnum<T>(string text) where T : struct, Enum
    {
        foreach (var field in typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static))
            if ((field.GetCustomAttribute<DataNameAttribute>()?.Key ?? field.Name) == text)
                return (T)field.GetValue(null)!;
        return default;
    }
}
