/*
 * Loads a map from currency codes to signs and applies it to price texts. Until LoadService has
 * finished, the map is empty and prices come back unchanged.
 */
using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.SignIn.Payments;

/// <summary>Writes prices of the store with the signs of their currencies.</summary>
public sealed class CurrencySymbolService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    CurrencySymbolsData data = new();

    public async Task LoadService(CancellationToken token) =>
        data = (await gameDictionaryFactory.SpawnAsync<CurrencySymbolsData>("currency_symbols_map", token)).Data;

    /// <summary>
    /// Each pair works on the result of the one before: with "USD" mapped to "$", "5 USD" becomes
    /// "5 $".
    /// </summary>
    public string ReplaceDisplayRealPriceCurrencies(string realPrice) =>
        data.SymbolsMap.Aggregate(realPrice, (price, symbol) => price.Replace(symbol.Key, symbol.Value));
}
