using Engine;
using Halden.App;
using Halden.Data;
using Quillfen.Stratum.Logging;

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
        {
            int[] camps = map.Camps?.Where(camp => camp.Length > 0).Select(camp => camp[0]).ToArray() ?? [];
            if (camps.Length < (map.Camps?.Count ?? 0)) EngineConsole.LogError($"Map '{map.MapId}' has an empty camp");
            var mode = map.IsPvP ? GameModeEnum.Default : GameModeEnum.PvE;
            if (!maps.TryAdd(map.MapId, (mode, camps))) EngineConsole.LogError($"There are two maps '{map.MapId}'");
        }
    }

    public IEnumerable<string> GetMapIds() => maps.Keys;
    public GameModeEnum GetMapGameMode(string mapId) => maps.GetValueOrDefault(mapId).Mode;
    public int GetCampsNum(string mapId) => GetCampsTiles(mapId).Length;
    public int[] GetCampsTiles(string mapId) => maps.GetValueOrDefault(mapId).Camps ?? [];
}
