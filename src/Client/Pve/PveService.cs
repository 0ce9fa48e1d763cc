using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Pve;

/// <summary>The survival regions.</summary>
public sealed class PveService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    OrderedDictionary<string, PveRegionModel> regions = [];

    public async Task LoadService(CancellationToken token)
    {
        var dictionary = await gameDictionaryFactory.SpawnAsync<string, PveRegionData>("pve_regions", token);
        regions = new(dictionary.Data.Select(entry => KeyValuePair.Create(entry.Key, new PveRegionModel(entry.Key, entry.Value!))));
    }

    public PveRegionModel? GetRegion(string regionId) => regions.GetValueOrDefault(regionId);
}
