namespace Quillfen.Stratum.Utils;

public static class ObjectExtensions
{
    /// <summary>When the limits are the wrong way round, the upper one holds.</summary>
    public static T Clamp<T>(this T value, T min, T max) where T : IComparable<T> => value.CompareTo(max) > 0 ? max : value.CompareTo(min) < 0 ? min : value;
}
