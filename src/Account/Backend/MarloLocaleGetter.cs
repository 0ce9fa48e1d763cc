using System.Globalization;
using Quillfen.Kinlay.Locales;

namespace Quillfen.Kinlay.Backend;

/// <summary>The language and country that the player's system is set to.</summary>
public static class MarloLocaleGetter
{
    static readonly ICulturesGetter culturesGetter = DeviceLocaleResolverFactory.NewInstance.CreateCulturesGetter();

    public static CultureInfo? Locale => culturesGetter.GetCultures().FirstOrDefault();
}
