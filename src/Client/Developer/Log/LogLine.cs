/*
 * Holds one console message and derives its error flag, its short form and its full text.
 */
using Quillfen.Stratum.Logging;

namespace Halden.Developer.Log;

public sealed record LogLine(DateTime Time, ConsoleLineKind Kind, string Text, string StackTrace)
{
    /// <summary>
    /// Defined by exclusion, so a kind other than these two counts as an error.
    /// </summary>
    public bool IsError => Kind is not (ConsoleLineKind.Log or ConsoleLineKind.Warning);

    /// <summary>The beginning of a text's first line.</summary>
    public static string Shorten(string text, int length)
    {
        string first = text.Split('\n', 2)[0];
        // With length 5, "abcdefg" becomes "abcde…", one character longer than the limit.
        return first.Length <= length ? first : first[..length] + "…";
    }

    public override string ToString() => $"{Time:HH:mm:ss.fff} {Text}\n{StackTrace}".TrimEnd();
}
