using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Locales;

public interface ICultureNamesGetter
{
    /// <summary>The most preferred first. An empty name says that the system cannot tell.</summary>
    IEnumerable<string> GetCulturesNames();
}

public interface IPlatformCultureNamesGetter : ICultureNamesGetter
{
    bool CheckPlatformSupport(Platform platform);
}

public interface IPlatformCultureNamesGetterStrategy
{
    IPlatformCultureNamesGetter GetCultureNamesGetter(Platform platform);
}
