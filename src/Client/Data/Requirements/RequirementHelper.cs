/*
 * Compares a current value with one from the data, by an operator given as text. An operator that
 * an overload doesn't list, null included, throws.
 */
namespace Halden.Data.Requirements;

/// <summary>The comparisons that conditions in the data are written with.</summary>
public static class RequirementHelper
{
    /// <summary>
    /// The current value stands on the left: "&gt;=" with count 100 and currentValue 120 is true.
    /// </summary>
    public static bool CheckValue(string? action, int count, int currentValue) => action switch
    {
        ">=" => currentValue >= count,
        "<=" => currentValue <= count,
        "<" => currentValue < count,
        ">" => currentValue > count,
        "=" => currentValue == count,
        "!=" => currentValue != count,
        _ => throw new ArgumentOutOfRangeException(nameof(action), action, "Unknown action"),
    };

    /// <summary>
    /// Booleans have no order, so "&gt;=" throws here.
    /// </summary>
    public static bool CheckValue(string? action, bool targetValue, bool currentValue) => action switch
    {
        "=" => currentValue == targetValue,
        "!=" => currentValue != targetValue,
        _ => throw new ArgumentOutOfRangeException(nameof(action), action, "Unknown action"),
    };
}
