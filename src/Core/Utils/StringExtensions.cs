/*
 * Short forms of common string tests; the attributes tell the compiler in which case the text is
 * not null.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen.Stratum.Utils;

public static class StringExtensions
{
    public static bool IsBlank([NotNullWhen(false)] this string? text) => string.IsNullOrWhiteSpace(text);
    public static bool IsNotBlank([NotNullWhen(true)] this string? text) => !text.IsBlank();
    /// <summary>
    /// The second text may be null and is then unequal; the first may not.
    /// </summary>
    public static bool EqualsIgnoreCase(this string a, string? b) => a.Equals(b, StringComparison.InvariantCultureIgnoreCase);
}
