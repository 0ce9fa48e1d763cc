/*
 * Loads the exchange packages when LoadService is called and looks up their price and rewards by
 * id.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;
using Halden.App;
using Halden.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.Exchanger;

public sealed class ExchangeService : IService
{
    [ZInject] readonly GameDictionaryFactory factory = null!;

    Dictionary<string, ExchangeData.PackageData> packages = [];

    public async Task LoadService(CancellationToken token)
    {
        var data = (await factory.SpawnAsync<ExchangeData>("exchange", token)).Data;
        // Missing packages are logged and not thrown, so each lookup then simply fails.
        if (data.packages == null) EngineConsole.LogError("Failed to load exchange info: Packages not found");
        packages = data.packages ?? [];
    }

    /// <summary>
    /// An unknown id gives false and two nulls; before loading, that is the answer for every id.
    /// </summary>
    public bool TryGetExchange(string exchangeId, [NotNullWhen(true)] out ItemData[]? price, [NotNullWhen(true)] out ItemData[]? rewards)
    {
        var package = packages.GetValueOrDefault(exchangeId);
        price = package?.price;
        rewards = package?.rewards;
        return package is not null;
    }
}
