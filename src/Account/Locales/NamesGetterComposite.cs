using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Locales;

/// <summary>Asks the getter of the build's platform.</summary>
public sealed class NamesGetterComposite(IPlatformCultureNamesGetterStrategy cultureNamesGetterStrategy) : ICultureNamesGetter
{
    readonly IPlatformCultureNamesGetterStrategy strategy =
        cultureNamesGetterStrategy ?? throw new ArgumentNullException(nameof(cultureNamesGetterStrategy));

    public IEnumerable<string> GetCulturesNames() => strategy.GetCultureNamesGetter(KinlayEngineUtils.GetPlatform).GetCulturesNames();
}
