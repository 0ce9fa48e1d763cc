/*
 * Holds the loaded pairs that CurrencySymbolService replaces in price texts.
 */
using Quillfen.Stratum.Data;

namespace Halden.SignIn.Payments;

public sealed class CurrencySymbolsData : IData
{
    /// <summary>As "USD" and "$".</summary>
    [DataName("currency_symbols_map")] public Dictionary<string, string> SymbolsMap = [];
}
