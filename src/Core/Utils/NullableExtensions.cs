/*
 * Guards that return the value they checked, so that check and assignment fit in one expression.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen.Stratum.Utils;

public static class NullableExtensions
{
    public static T CheckArgumentForNull<T>([NotNull] this T? value, string memberName) => value ?? throw new ArgumentNullException(memberName);
    /// <summary>
    /// An empty text throws the same exception as null; one of spaces alone passes.
    /// </summary>
    public static string ValidateEmptyString([NotNull] this string? text, string memberName) =>
        string.IsNullOrEmpty(text) ? throw new ArgumentNullException(memberName) : text;
}
