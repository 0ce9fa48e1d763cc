namespace Quillfen.Kinlay.Common;

/// <summary>What tells this project from others at the account service; ships with the game.</summary>
public static class KinlaySettings
{
    static Conf? config;

    /// <summary>Null when the file holds nothing but comments.</summary>
    public static Conf? Config => config ??= Load();

    /// <summary>Chooses among alternative sections.</summary>
    public static bool IsDev { get; internal set; }

    public static T? GetConfigData<T>(this IndexedConfig<T> config) where T : class, IIndexedConfigData =>
        config.ConfigData is { Length: > 0 } data ? data[IsDev ? config.DevConfigIndex : config.ProdConfigIndex] : null;

    static Conf? Load()
    {
        string? text = KinlayEngineUtils.ReadJsonStringFromResources(KinlayConstants.ResourcesNames.KINLAY_SETTINGS);
        return text == null ? new() : Newtonsoft.Json.JsonConvert.DeserializeObject<Conf>(text);
    }
}
