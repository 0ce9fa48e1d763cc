namespace Quillfen.Kinlay.Common;

public static class KinlaySettingsExtensions
{
    /// <summary>The alternative that is in force; null when the section has none.</summary>
    public static T? GetConfigData<T>(this IndexedConfig<T> config) where T : class, IIndexedConfigData
    {
        if (config.ConfigData is not { Length: > 0 } data) return null;
        return data[KinlaySettings.IsDev ? config.DevConfigIndex : config.ProdConfigIndex];
    }
}
