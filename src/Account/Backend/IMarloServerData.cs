namespace Quillfen.Kinlay.Backend;

/// <summary>What the backend answers to a sign-in. It holds credentials: never log it.</summary>
public interface IMarloServerData
{
    bool Dev { get; set; }
    SkeinData? Skein { get; set; }
    string? Host { get; set; }
    string? Instfilter { get; set; }
    string? Instname { get; set; }
    L10NData? L10N { get; set; }
    /// <summary>The server's time in seconds since 1970.</summary>
    uint Now { get; set; }
    string? RequestIp { get; set; }
    bool Secure { get; set; }
    ISocialData<MarloUser, IMarloPaymentProduct<MarloPaymentItem>, MarloPaymentItem>? Social { get; }
    string? StaticHost { get; set; }
    string[]? Version { get; set; }
    bool Wxserver { get; set; }
    XclientData? Xclient { get; set; }
    StatData? Stat { get; set; }
}

/// <summary>With the project's own kinds of player and goods.</summary>
public interface IMarloServerData<TUser, TProduct, TItem> : IMarloServerData
    where TUser : MarloUser where TProduct : class, IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem
{
    new SocialData<TUser, TProduct, TItem>? Social { get; set; }
}

/// <summary>With the project's own record, too.</summary>
public interface IMarloServerData<TUser, TProject, TProduct, TItem> : IMarloServerData<TUser, TProduct, TItem>
    where TUser : MarloUser where TProduct : class, IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem
{
    TProject? Project { get; set; }
}
