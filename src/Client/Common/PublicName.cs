using System.Text;

namespace Halden.Common;

/// <summary>What the names of players and guilds have in common: others must be able to read them.</summary>
public static class PublicName
{
    /// <summary>The key of the text that says what is wrong with a name; null when nothing is.</summary>
    public static string? FindFault(string name) =>
        !name.EnumerateRunes().Any(Rune.IsLetterOrDigit) ? "name_letter"
        : name.Any(IsInvisible) ? "name_characters"
        : null;

    /// <summary>Control characters, line separators, the marks that turn the direction of writing, and the letters that are blank.</summary>
    static bool IsInvisible(char character) =>
        char.IsControl(character)
        || character is '\u061C' or '\u200E' or '\u200F' or (>= '\u2028' and <= '\u202E') or (>= '\u2066' and <= '\u2069')
        || character is '\u115F' or '\u1160' or '\u3164' or '\uFFA0';
}
