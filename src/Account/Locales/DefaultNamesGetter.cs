using System.Globalization;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Locales;

/// <summary>For platforms that tell their language and no country.</summary>
/// <param name="systemLanguage">As "English" or "ChineseSimplified"; by default the system's.</param>
public sealed class DefaultNamesGetter(string? systemLanguage = null) : IPlatformCultureNamesGetter
{
    public bool CheckPlatformSupport(Platform platform) => true;

    public IEnumerable<string> GetCulturesNames()
    {
        yield return (systemLanguage ?? LanguageOf(CultureInfo.InstalledUICulture)) switch
        {
            "ChineseSimplified" => "zh-CHS",
            "ChineseTraditional" => "zh-CHT",
            var language => Array.Find(CultureInfo.GetCultures(CultureTypes.AllCultures), culture => culture.EnglishName == language)?.Name ?? "",
        };
    }

    static string LanguageOf(CultureInfo culture) => culture.Name switch
    {
        "" => "Unknown",
        "zh-Hans" => "ChineseSimplified",
        "zh-Hant" => "ChineseTraditional",
        _ => culture.Parent.Name.Length == 0 ? culture.EnglishName : LanguageOf(culture.Parent),
    };
}
