/*
 * Converts between .NET cultures and the backend's locale strings, in both directions. Each
 * direction falls back to less exact data and logs an error when a name is not recognised, and
 * gives null for empty input.
 */
using System.Globalization;
using Quillfen.Kinlay.Locales;
using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Backend;

/// <summary>The backend writes a language and a country as "en_US".</summary>
public static class MarloLocaleExtensions
{
    public static string? ToMarloString(this CultureInfo? culture)
    {
        // The invariant culture has an empty name, so it gives null as well.
        if (string.IsNullOrEmpty(culture?.Name)) return null;
        string language = culture.TwoLetterISOLanguageName;
        // A culture without a country, such as "en", has no region to look up and is written as
        // the language alone.
        if (culture.IsNeutralCulture) return language;
        try
        {
            return $"{language}_{new RegionInfo(culture.Name).TwoLetterISORegionName}";
        }
        catch (ArgumentException)
        {
            MarloHelper.Log("ToMarloString couldn't convert to MarloString culture " + culture.Name, LogLevel.Error);
            return language;
        }
    }

    public static CultureInfo? MarloLocaleToCultureInfo(this string? marloLocale)
    {
        if (string.IsNullOrEmpty(marloLocale)) return null;
        // Arabic with any country becomes "ar-SA", so "ar_EG" does not keep its country; "en_US"
        // becomes "en-US".
        string name = marloLocale.StartsWith("ar_", StringComparison.Ordinal) ? "ar-SA" : marloLocale.Replace('_', '-');
        if (CultureNameResolver.Find(name) is { } culture) return culture;
        MarloHelper.Log("MarloLocaleToCultureInfo couldn't GetCultureInfo for " + name, LogLevel.Error);

        // With a country that nobody knows, the language's own country is taken.
        if (CultureNameResolver.Find(name.Split('-')[0]) is { Name.Length: > 0 } language)
            return CultureInfo.CreateSpecificCulture(language.Name);
        MarloHelper.Log("MarloLocaleToCultureInfo couldn't CreateSpecificCulture for " + name, LogLevel.Error);
        return null;
    }
}
