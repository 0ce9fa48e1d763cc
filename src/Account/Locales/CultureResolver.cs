using System.Globalization;

namespace Quillfen.Kinlay.Locales;

public interface ICultureResolveStrategy
{
    CultureInfo ResolveCulture(
        IEnumerable<CultureInfo> preferredCulturesCollection, IEnumerable<CultureInfo> availableCultures, CultureInfo? defaultCulture);
}

/// <summary>Chooses among the available cultures: the first preferred one that is there itself or has a relative there.</summary>
public sealed class CultureResolver : ICultureResolveStrategy
{
    public CultureInfo ResolveCulture(
        IEnumerable<CultureInfo> preferredCulturesCollection, IEnumerable<CultureInfo> availableCultures, CultureInfo? defaultCulture)
    {
        ArgumentNullException.ThrowIfNull(preferredCulturesCollection);
        ArgumentNullException.ThrowIfNull(availableCultures);
        CultureInfo[] available = [.. availableCultures], wishes = [.. preferredCulturesCollection];
        foreach (var availableCulture in available) ArgumentNullException.ThrowIfNull(availableCulture);
        foreach (var cultureInfo in wishes) ArgumentNullException.ThrowIfNull(cultureInfo);

        foreach (var wish in wishes)
            for (var culture = wish; culture.Name.Length > 0; culture = culture.Parent)
            {
                if (available.Contains(culture)) return culture;
                if (available.LastOrDefault(other => other.Parent.Equals(culture)) is { } relative) return relative;
            }
        return defaultCulture ?? CultureInfo.InvariantCulture;
    }
}
