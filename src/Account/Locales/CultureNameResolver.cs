using System.Globalization;

namespace Quillfen.Kinlay.Locales;

public interface ICultureNameResolver
{
    CultureInfo ResolveCulture(string name);
}

/// <summary>Finds the culture of a name or, when that is unknown, of its longest known beginning.</summary>
public sealed class CultureNameResolver : ICultureNameResolver
{
    public const char DivisionSymbol = '-';

    public static CultureInfo DefaultResult => CultureInfo.InvariantCulture;

    public CultureInfo ResolveCulture(string name)
    {
        for (; name.Length > 0; name = name[..Math.Max(0, name.LastIndexOf(DivisionSymbol))])
            if (Find(name) is { } culture) return culture;
        return DefaultResult;
    }

    /// <summary>Without the test for known names every well-formed one would give a culture.</summary>
    internal static CultureInfo? Find(string name)
    {
        try
        {
            return CultureInfo.GetCultureInfo(name switch { "zh-CHS" => "zh-Hans", "zh-CHT" => "zh-Hant", _ => name }, predefinedOnly: true);
        }
        catch (CultureNotFoundException)
        {
            return null;
        }
    }
}
