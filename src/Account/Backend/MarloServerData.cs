using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Backend;

/// <summary>What the backend answers to a sign-in. It holds credentials: never log it.</summary>
public interface IMarloServerData
{
    bool Dev { get; set; }
    SkeinData? Skein { get; }
    string? Host { get; }
    string? Instfilter { get; }
    string? Instname { get; }
    L10NData? L10N { get; }
    /// <summary>The server's time in seconds since 1970.</summary>
    uint Now { get; }
    string? RequestIp { get; }
    bool Secure { get; }
    SocialData? Social { get; }
    string? StaticHost { get; }
    string[]? Version { get; }
    bool Wxserver { get; }
    XclientData? Xclient { get; }
    StatData? Stat { get; }
}

/// <typeparam name="TProject">The project's own record.</typeparam>
public sealed class MarloServerData<TProject> : IMarloServerData where TProject : class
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
    public SocialData? Social { get; set; }
    public string? StaticHost { get; set; }
    public string[]? Version { get; set; }
    public bool Wxserver { get; set; }
    public XclientData? Xclient { get; set; }
    public StatData? Stat { get; set; }
}

public sealed class SkeinData
{
    public string? ClientHost { get; set; }
}

/// <summary>The player's languages, as "en_US".</summary>
public sealed class L10NData
{
    public string? Locale { get; set; }
    public string? NativeLocale { get; set; }
    public string? DefaultLocale { get; set; }
}

public sealed class XclientData
{
    public string? MainApp { get; set; }
}

public sealed class StatData
{
    /// <summary>The last one that was read holds for the whole program.</summary>
    [Newtonsoft.Json.JsonIgnore] public static UserCurrencyMap? UserCurrencyMap { get; private set; }

    public JObject? Extra { get; set; }

    [Newtonsoft.Json.JsonProperty("user_currency_map")] UserCurrencyMap? Map { get => UserCurrencyMap; set => UserCurrencyMap = value; }
}

/// <summary>Which members of the player's record hold the money.</summary>
public sealed class UserCurrencyMap
{
    public string? CurrencyHard { get; set; }
    public string? CurrencySoft { get; set; }
}

/// <summary>The player, what can be bought, and what the account library needs for its session.</summary>
public interface ISocialData
{
    MarloUser? User { get; }
    IPaymentData? Payment { get; }
    /// <summary>Credentials.</summary>
    JObject? Auth { get; set; }
}

public sealed class SocialData : ISocialData
{
    public MarloUser? User { get; set; }
    public PaymentData? Payment { get; set; }
    public JObject? Auth { get; set; }

    IPaymentData? ISocialData.Payment => Payment;
}
