using System.Globalization;
using Quillfen.Kinlay.Locales;
using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Backend;

/// <summary>The backend writes a language and a country as "en_US".</summary>
public static class MarloLocaleExtensions
{
    public static string? ToMarloString(this CultureInfo? culture)
    {
        if (string.IsNullOrEmpty(culture?.Name)) return null;
        string language = culture.TwoLetterISOLanguageName;
        return culture.IsNeutralCulture ? language : $"{language}_{new RegionInfo(culture.Name).TwoLetterISORegionName}";
    }

    public static CultureInfo? MarloLocaleToCultureInfo(this string? marloLocale)
    {
        if (string.IsNullOrEmpty(marloLocale)) return null;
        string name = marloLocale.StartsWith("ar_", StringComparison.Ordinal) ? "ar-SA" : marloLocale.Replace('_', '-');
        var culture = CultureNameResolver.Find(name);
        if (culture == null) MarloHelper.Log("MarloLocaleToCultureInfo couldn't GetCultureInfo for " + name, LogLevel.Error);
        return culture;
    }
}
