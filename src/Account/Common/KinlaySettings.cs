namespace Quillfen.Kinlay.Common;

/// <summary>What tells this project from others at the account service; ships with the game.</summary>
public static class KinlaySettings
{
    static readonly Lazy<Conf?> config = new(Load);

    /// <summary>Null when the file holds nothing but comments.</summary>
    public static Conf? Config => config.Value;

    /// <summary>Chooses among alternative sections.</summary>
    public static bool IsDev { get; internal set; }

    static Conf? Load()
    {
        string? text = KinlayEngineUtils.ReadJsonStringFromResources(KinlayConstants.ResourcesNames.KINLAY_SETTINGS);
        return text == null ? new() : Newtonsoft.Json.JsonConvert.DeserializeObject<Conf>(text);
    }
}
