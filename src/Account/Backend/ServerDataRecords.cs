using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Backend;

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
    /// <summary>That of the record which was read last, for the whole program.</summary>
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
