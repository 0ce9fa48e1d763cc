using System.Globalization;
using Halden.App;

namespace Halden.Services.Localization;

/// <summary>The languages of the game, as servers and files name them.</summary>
public static class Locale
{
    public const string
        English = "en_US",
        Russian = "ru_RU",
        German = "de_DE",
        French = "fr_FR",
        Spanish = "es_ES",
        Italian = "it_IT",
        Portuguese = "pt_BR",
        ChineseTraditional = "zh_TW",
        ChineseSimplified = "zh_CN",
        Japanese = "ja_JP",
        Korean = "ko_KR",
        Turkish = "tr_TR",
        DirectMessageAnyLocalKey = "ALL";

    /// <summary>Where the player's choice is kept.</summary>
    public const string PreferenceKey = "l10n";

    public static readonly IReadOnlyList<string> allLocals =
        [German, English, Spanish, French, Italian, Japanese, Korean, Portuguese, Russian, ChineseSimplified, ChineseTraditional];

    /// <summary>The game's language on this system.</summary>
    public static string OfSystem { get; } = CultureInfo.CurrentUICulture.ToLocale();

    /// <summary>As "EN".</summary>
    public static string? ShortName(string? locale) => locale?.Length > 2 ? locale[..2].ToUpperInvariant() : locale;
}
