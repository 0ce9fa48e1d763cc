using Newtonsoft.Json;

namespace Quillfen.Kinlay.Common;

/// <summary>The sections of <see cref="KinlaySettings"/>, by the names that they have in the file.</summary>
public sealed class Conf
{
    public GeneralConfig General { get; } = new();
    public GuestConfig Guest { get; } = new();
    public StoreConfig Store { get; } = new();
    public GooglePlayConfig GooglePlay { get; } = new();
    public FacebookConfig Facebook { get; } = new();
    public OdnoklassnikiConfig Odnoklassniki { get; } = new();
    public VkontakteConfig Vkontakte { get; } = new();
    public MyWorldConfig MyWorld { get; set; } = new();
    public AppleConfig Apple { get; } = new();
    public HuaweiConfig Huawei { get; } = new();
}

public sealed class GeneralConfig
{
    public string ProductionSubdomain
    {
        get => string.IsNullOrWhiteSpace(field) ? KinlayConstants.Http.DEFAULT_SUBDOMAIN : field;
        set;
    } = "";
}

public sealed class GuestConfig
{
    /// <summary>Signs the logins of guests.</summary>
    public string? ClientToken { get; set; } = "";
}

public sealed class StoreConfig
{
    /// <summary>Signs the receipts of the practice store; the server checks them with the same key.</summary>
    public string? ReceiptKey { get; set; }
}

public sealed class GooglePlayConfig
{
    /// <summary>Names the game to the sign-in page.</summary>
    public string? ClientId { get; set; }
}

public class BaseIndexedConfig
{
    public ushort ProdConfigIndex { get; set; }
    public ushort DevConfigIndex { get; set; }
}

/// <summary>A list of alternatives, of which <see cref="KinlaySettingsExtensions.GetConfigData"/> takes one.</summary>
public class IndexedConfig<T> : BaseIndexedConfig where T : class, IIndexedConfigData
{
    public T[]? ConfigData { get; set; }
}

public interface IIndexedConfigData
{
    /// <summary>A label for whoever edits the file.</summary>
    string? ConfigName { get; set; }
}

public sealed class FacebookConfig : BaseIndexedConfig
{
    [JsonIgnore] public string? DebugEditorToken { get => null; set { } }
}

public sealed class OdnoklassnikiConfig : IndexedConfig<OdnoklassnikiConfigData>;

public sealed class OdnoklassnikiConfigData : IIndexedConfigData
{
    public string? ConfigName { get; set; }
    public string? AppId { get; set; }
    public string? AppKey { get; set; }
}

public sealed class VkontakteConfig : IndexedConfig<VkontakteConfigData>;

public sealed class VkontakteConfigData : IIndexedConfigData
{
    public string? ConfigName { get; set; }
    public int AppId { get; set; }
    public string? AppBundleForIos { get; set; }
    public bool ShouldAndroidUseWebViewAuthOnly { get; set; }
}

public sealed class MyWorldConfig : IndexedConfig<MyWorldConfigData>;

public sealed class MyWorldConfigData : IIndexedConfigData
{
    public string? ConfigName { get; set; }
    public string? AppId { get; set; }
    public string? ClientKey { get; set; }
    public string? IframeUrl { get; set; }
}

public sealed class AppleConfig : IndexedConfig<AppleConfigData>;

public sealed class AppleConfigData : IIndexedConfigData
{
    public string? ConfigName { get; set; }
    public string? ClientId { get; set; }
}

public sealed class HuaweiConfig
{
    public string? AppId { get; set; } = "";
    public string? CpId { get; set; } = "";
    public string? PublicKey { get; set; } = "";
}

public sealed class HuaweiConfigData : IIndexedConfigData
{
    public string? ConfigName { get; set; }
}
