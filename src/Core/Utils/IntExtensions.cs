/*
 * Writes whole numbers with spaces between groups of three digits, the int form by way of the long
 * one.
 */
using System.Globalization;

namespace Quillfen.Stratum.Utils;

public static class IntExtensions
{
    /// <summary>
    /// Apart from the separator these are the invariant settings, so 1234567 gives "1 234 567"
    /// under any system culture.
    /// </summary>
    static readonly NumberFormatInfo spaced = new() { NumberGroupSeparator = " " };

    /// <summary>Groups of three digits with spaces between them.</summary>
    public static string ToPrettyString(this int number) => ((long)number).ToPrettyString();
    public static string ToPrettyString(this long number) => number.ToString("N0", spaced);
}
