namespace Quillfen.Stratum.Data;

public static class DataNames
{
    /// <summary>How the value is written in JSON, or its name when it has no other.</summary>
    public static string ToDataName(this Enum value) => EnumNames.Of(value.GetType()).DataName(value) ?? value.ToString();
}
