using System.Diagnostics.CodeAnalysis;
using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Shops.Exchanger;

public sealed class ExchangeService : IService
{
    [ZInject] readonly GameDictionaryFactory factory = null!;

    Dictionary<string, ExchangeData.PackageData> packages = [];

    public async Task LoadService(CancellationToken token) =>
        packages = (await factory.SpawnAsync<ExchangeData>("exchange", token)).Data.packages;

    public bool TryGetExchange(string exchangeId, [NotNullWhen(true)] out ItemData[]? price, [NotNullWhen(true)] out ItemData[]? rewards)
    {
        var package = packages.GetValueOrDefault(exchangeId);
        (price, rewards) = (package?.price, package?.rewards);
        return package is not null;
    }
}
