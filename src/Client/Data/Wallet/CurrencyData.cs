using Quillfen.Stratum.Data;

namespace Halden.Data.Wallet;

/// <summary>How a currency looks.</summary>
public sealed class CurrencyData : IData
{
    [DataName("client/icon_path")] public string iconPath = "";
    /// <summary>The key of its description.</summary>
    [DataName("client/desc")] public string description = "";
}
