namespace Quillfen.Kinlay.Backend;

/// <inheritdoc cref="IMarloServerData"/>
public sealed class MarloServerData<TUser, TProject, TProduct, TItem> : IMarloServerData<TUser, TProject, TProduct, TItem>
    where TUser : MarloUser where TProduct : class, IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem
{
    public bool Dev { get; set; }
    public SkeinData? Skein { get; set; }
    public string? Host { get; set; }
    public string? Instfilter { get; set; }
    public string? Instname { get; set; }
    [Newtonsoft.Json.JsonProperty("l10n")] public L10NData? L10N { get; set; }
    public uint Now { get; set; }
    public string? RequestIp { get; set; }
    public bool Secure { get; set; }
    public TProject? Project { get; set; }
    public SocialData<TUser, TProduct, TItem>? Social { get; set; }
    public string? StaticHost { get; set; }
    public string[]? Version { get; set; }
    public bool Wxserver { get; set; }
    public XclientData? Xclient { get; set; }
    public StatData? Stat { get; set; }

    ISocialData<MarloUser, IMarloPaymentProduct<MarloPaymentItem>, MarloPaymentItem>? IMarloServerData.Social => Social;
}
