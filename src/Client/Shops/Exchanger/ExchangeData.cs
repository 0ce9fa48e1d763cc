/*
 * Holds the exchange packages by id, each with its price and rewards.
 */
using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Exchanger;

/// <summary>What coins buy tokens, and how many.</summary>
public sealed class ExchangeData : IData
{
    /// <summary>
    /// Null when the data has no packages; ExchangeService then uses an empty dictionary.
    /// </summary>
    [DataName("packages")] public Dictionary<string, PackageData>? packages;

    public sealed class PackageData : IData
    {
        [DataName("price")] public ItemData[] price = [];
        [DataName("rewards")] public ItemData[] rewards = [];
    }
}
