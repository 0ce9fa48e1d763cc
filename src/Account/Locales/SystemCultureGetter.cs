using System.Globalization;

namespace Quillfen.Kinlay.Locales;

public interface ICulturesGetter
{
    IEnumerable<CultureInfo> GetCultures();
}

/// <summary>The cultures that the player prefers; each is resolved only when it is asked for.</summary>
public sealed class SystemCultureGetter(ICultureNamesGetter getter, ICultureNameCorrector corrector, ICultureNameResolver resolver) : ICulturesGetter
{
    readonly ICultureNamesGetter getter = getter ?? throw new ArgumentNullException(nameof(getter));
    readonly ICultureNameResolver resolver = resolver ?? throw new ArgumentNullException(nameof(resolver));
    readonly ICultureNameCorrector corrector = corrector ?? throw new ArgumentNullException(nameof(corrector));

    public IEnumerable<CultureInfo> GetCultures()
    {
        foreach (string name in getter.GetCulturesNames()) yield return resolver.ResolveCulture(corrector.CorrectName(name));
    }
}
