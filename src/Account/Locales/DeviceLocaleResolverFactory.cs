namespace Quillfen.Kinlay.Locales;

/// <summary>Puts together what finds the player's cultures.</summary>
public sealed class DeviceLocaleResolverFactory
{
    public static DeviceLocaleResolverFactory NewInstance => new();

    public ICulturesGetter CreateCulturesGetter() =>
        new SystemCultureGetter(CreatePlatformCultureNamesGetterManager(), CreateCultureNameCorrector(), CreateCultureNameResolver());

    public ICultureNamesGetter CreatePlatformCultureNamesGetterManager() => new NamesGetterComposite(MakePlatformCultureNamesGetterStrategy());

    public IPlatformCultureNamesGetterStrategy MakePlatformCultureNamesGetterStrategy() =>
        new PlatformCultureNamesGetterStrategy(CreatePlatformCultureNamesGetters(), CreateDefaultNamesGetter());

    public IEnumerable<IPlatformCultureNamesGetter> CreatePlatformCultureNamesGetters() =>
        [new AndroidNamesGetter(), new IOSNamesGetter(), new WindowsNamesGetter()];

    public IPlatformCultureNamesGetter CreateDefaultNamesGetter() => new DefaultNamesGetter();
    public ICultureNameCorrector CreateCultureNameCorrector() => new CultureNameCorrector();
    public ICultureNameResolver CreateCultureNameResolver() => new CultureNameResolver();
    public ICultureResolveStrategy CreateCultureResolveStrategy() => new CultureResolver();
}
