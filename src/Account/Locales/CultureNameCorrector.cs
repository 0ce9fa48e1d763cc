namespace Quillfen.Kinlay.Locales;

public interface ICultureNameCorrector
{
    string CorrectName(string oldName);
}

/// <summary>Turns a system's name of a culture into one that the table of cultures knows.</summary>
public sealed class CultureNameCorrector : ICultureNameCorrector
{
    public const string WrongDividerSymbol = "_", CorrectDividerSymbol = "-";

    /// <summary>Languages that nobody translates for, and the one that their speakers most likely read.</summary>
    public static readonly IReadOnlyDictionary<string, string> FixedNames = new Dictionary<string, string>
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

    public string CorrectName(string oldName)
    {
        string name = oldName.Replace(WrongDividerSymbol, CorrectDividerSymbol);
        return FixedNames.GetValueOrDefault(name, name);
    }
}
