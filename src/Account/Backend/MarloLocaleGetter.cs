using System.Globalization;

namespace Quillfen.Kinlay.Backend;

/// <summary>The language and country that the player's system is set to.</summary>
public static class MarloLocaleGetter
{
    public static CultureInfo Locale { get; } = CultureNameResolver.ResolveCulture(CultureNameCorrector.CorrectName(CultureInfo.InstalledUICulture.Name));
}

public static class CultureNameCorrector
{
    /// <summary>Languages that nobody translates for, and the one that their speakers most likely read.</summary>
    static readonly Dictionary<string, string> fixedNames = new()
    {
        ["quz-BO"] = "es-BO",
        ["arn-CL"] = "es-CL",
        ["quz-EC"] = "es-EC",
        ["sr-Cyrl-BA"] = "en",
        ["sr-Cyrl-ME"] = "en",
        ["ga-IE"] = "en",
        ["se-FI"] = "sv-FI",
        ["sms-FI"] = "sv-FI",
        ["smn-FI"] = "sv-FI",
        ["br-FR"] = "fr-FR",
        ["oc-FR"] = "fr-FR",
        ["co-FR"] = "fr-FR",
        ["hsb-DE"] = "de-DE",
        ["dsb-DE"] = "de-DE",
        ["lb-LU"] = "de-LU",
        ["fy-NL"] = "nl-NL",
        ["bn-IN"] = "hi-IN",
        ["or-IN"] = "hi-IN",
        ["ml-IN"] = "hi-IN",
        ["as-IN"] = "hi-IN",
        ["se-NO"] = "nb-NO",
        ["smj-NO"] = "nb-NO",
        ["sma-NO"] = "nb-NO",
        ["se-SE"] = "sv-SE",
        ["smj-SE"] = "sv-SE",
        ["sma-SE"] = "sv-SE",
        ["ba-RU"] = "ru",
        ["sah-RU"] = "ru",
        ["cy-GB"] = "en-GB",
        ["gd-GB"] = "en-GB",
        ["be-RU"] = "be",
    };

    public static string CorrectName(string oldName)
    {
        string name = oldName.Replace('_', '-');
        return fixedNames.GetValueOrDefault(name, name);
    }
}

public static class CultureNameResolver
{
    /// <summary>The culture of the name or, when that is unknown, of its longest known beginning; the invariant one for none.</summary>
    public static CultureInfo ResolveCulture(string name)
    {
        while (name.Length > 0)
        {
            if (Find(name) is { } culture) return culture;
            int end = name.LastIndexOf('-');
            name = end < 0 ? "" : name[..end];
        }
        return CultureInfo.InvariantCulture;
    }

    /// <summary>Without the test for known names every well-formed one would give a culture.</summary>
    internal static CultureInfo? Find(string name)
    {
        try
        {
            return CultureInfo.GetCultureInfo(name, predefinedOnly: true);
        }
        catch (CultureNotFoundException)
        {
            return null;
        }
    }
}

public static class CultureResolver
{
    /// <summary>Chooses among the available cultures: the first preferred one that is there itself or has a relative there.</summary>
    public static CultureInfo ResolveCulture(
        IEnumerable<CultureInfo> preferredCulturesCollection,
        IReadOnlyCollection<CultureInfo> availableCultures,
        CultureInfo? defaultCulture)
    {
        foreach (var preferred in preferredCulturesCollection)
            for (var culture = preferred; culture.Name.Length > 0; culture = culture.Parent)
            {
                if (availableCultures.Contains(culture)) return culture;
                if (availableCultures.LastOrDefault(available => available.Parent.Equals(culture)) is { } relative) return relative;
            }
        return defaultCulture ?? CultureInfo.InvariantCulture;
    }
}
