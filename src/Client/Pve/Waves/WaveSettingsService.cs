/*
 * Loads the wave schedules of all maps once and answers lookups from memory. LoadService has to
 * finish first: until then the dictionary is empty and GetMapWave throws.
 */
using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Pve.Waves;

public sealed class WaveSettingsService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    Dictionary<string, WaveSettingData?> waves = [];

    public async Task LoadService(CancellationToken token) =>
        waves = (await gameDictionaryFactory.SpawnAsync<string, WaveSettingData>("waves", token)).Data;

    /// <summary>
    /// An entry that is null fails like a missing one, so callers never get null.
    /// </summary>
    public WaveSettingData GetMapWave(string mapId) => waves.GetValueOrDefault(mapId) ?? throw new ArgumentException("Wave not found for " + mapId);

    /// <summary>The seconds of the match clock at which waves come.</summary>
    public IEnumerable<int> GetWaveTimes(string mapId) => GetMapWave(mapId).parts.Select(part => part.time).Distinct();
}
