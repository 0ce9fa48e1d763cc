using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Combat.Maps;

/// <summary>What there is to know of all maps without building one.</summary>
public sealed class MapService : IService
{
    [ZInject] readonly GameDictionaryFactory factory = null!;

    // Of a map's cells only the first of each camp is kept: survival maps are large.
    OrderedDictionary<string, (GameModeEnum Mode, int[] Camps)> maps = [];

    public async Task LoadService(CancellationToken token)
    {
        var dictionary = await factory.SpawnAsync<string, MapData>("maps", token);
        maps = [];
        foreach (var map in dictionary.Records())
            maps[map.MapId] = (map.IsPvP ? GameModeEnum.Default : GameModeEnum.PvE, map.Camps?.Select(camp => camp[0]).ToArray() ?? []);
    }

    public IEnumerable<string> GetMapIds() => maps.Keys;
    public GameModeEnum GetMapGameMode(string mapId) => maps.GetValueOrDefault(mapId).Mode;
    public int GetCampsNum(string mapId) => GetCampsTiles(mapId).Length;
    public int[] GetCampsTiles(string mapId) => maps.GetValueOrDefault(mapId).Camps ?? [];
}
