using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Locales;

/// <summary>Takes the first getter that supports a platform.</summary>
public sealed class PlatformCultureNamesGetterStrategy(
    IEnumerable<IPlatformCultureNamesGetter> namesGetters, IPlatformCultureNamesGetter defaultCultureNamesGetter)
    : IPlatformCultureNamesGetterStrategy
{
    readonly IPlatformCultureNamesGetter[] getters = [.. namesGetters ?? throw new ArgumentNullException(nameof(namesGetters))];
    readonly IPlatformCultureNamesGetter fallback = defaultCultureNamesGetter ?? throw new ArgumentNullException(nameof(defaultCultureNamesGetter));

    public IPlatformCultureNamesGetter GetCultureNamesGetter(Platform platform) =>
        getters.FirstOrDefault(getter => getter.CheckPlatformSupport(platform)) ?? fallback;
}
