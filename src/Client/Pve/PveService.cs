using Engine;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Net;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Pve;

/// <summary>The survival regions, and what the player has reached in them.</summary>
public sealed class PveService : IService, IInitializable, IDisposable
{
    const string lastDeckIndexKey = "last_pve_deck_index";
    const float advertDecrease = .95f;

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly MapService mapService = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly Clock clock = null!;

    OrderedDictionary<string, PveRegionModel> regions = [];
    PvEMatchData? notFinishedMatch;
    string? openingRegionId, currentRegionId;
    double openingRegionRealTimeStamp;

    public void Initialize() => commandServer.RegisterHandler<OnSyncPveCommand>(OnSyncPveCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncPveCommand>(OnSyncPveCommand);

    public async Task LoadService(CancellationToken token)
    {
        var data = (await gameDictionaryFactory.SpawnAsync<string, PveRegionData>("pve_regions", token)).Data;
        regions = new(data.Select(entry => KeyValuePair.Create(entry.Key, new PveRegionModel(entry.Key, FindNumber(entry.Key, data), entry.Value!))));
    }

    // Regions

    public PveRegionModel? GetRegion(string regionId) => regions.GetValueOrDefault(regionId);
    /// <summary>In the order of the road.</summary>
    public IEnumerable<PveRegionModel> GetAllRegions() => regions.Values.OrderBy(region => region.Number);

    /// <summary>Where the unfinished match takes place, else the one that is being started.</summary>
    public string? GetCurrentRegionId() => notFinishedMatch is null ? currentRegionId : notFinishedMatch.regionId;
    /// <summary>A survival match is being started there.</summary>
    public void SetPveData(string regionId) => currentRegionId = regionId;

    public string? GetOpeningRegionId() => openingRegionId;
    public float GetOpenRegionTimeLeft() => (float)Math.Max(0, openingRegionRealTimeStamp - clock.Real);
    /// <summary>How much of that an advert takes off.</summary>
    public float GetOpenRegionAdDecreaseTime() => advertDecrease * GetOpenRegionTimeLeft();

    // The unfinished match

    public PvEMatchData? GetRawSavedMatch() => notFinishedMatch;
    public bool IsMatchInProgress(string regionId) => notFinishedMatch?.regionId == regionId && GetExistsMatchTimeLeft() > 0;
    public float GetExistsMatchTimeLeft() => notFinishedMatch is null ? 0 : Math.Max(0, notFinishedMatch.endTime - clock.Utc.ToUnixTimeSeconds());
    public string GetExistsMatchKey() => notFinishedMatch?.matchKey ?? "";
    public string GetSavedMatchDeckName() => notFinishedMatch?.deckName ?? "";
    public bool HasRewardsForCurrentMatch() => notFinishedMatch?.rewards.Length > 0;
    public bool HasOpenCardInSavedMatch(int tile) => GetOpenCardsInSavedMatch().ContainsKey(tile);
    public Dictionary<int, CardId> GetOpenCardsInSavedMatch() => notFinishedMatch?.defeatedCamps.ToDictionary(camp => camp.tile, camp => camp.cardId) ?? [];

    public int GetLastPveDeckIndex() => preferences.GetInt(lastDeckIndexKey);
    public void SetLastPveDeckIndex(int index) => preferences.Set(lastDeckIndexKey, index);

    void OnSyncPveCommand(OnSyncPveCommand command)
    {
        currentRegionId = null;
        notFinishedMatch = command.notFinishedMatch;
        (openingRegionId, long opensAt) = command.openingRegionsTime.FirstOrDefault();
        if (openingRegionId is not null) openingRegionRealTimeStamp = clock.Real + opensAt - clock.Utc.ToUnixTimeSeconds();
        foreach (var region in regions.Values)
        {
            var progress = command.regions.GetValueOrDefault(region.RegionId)?.maps[0];
            bool isOpened = progress is not null && command.openedRegions.Contains(region.RegionId);
            region.SetPlayerData(isOpened, progress ?? new(), mapService.GetCampsNum(region.MapId));
        }
        eventDispatcher.Trigger<OnSurvivalSyncEnded>();
    }

    /// <summary>A region opens after the one that its conditions name; the chain begins with 1.</summary>
    static int FindNumber(string regionId, Dictionary<string, PveRegionData?> data)
    {
        for (int number = 1; number <= data.Count; number++)
        {
            string? before = data[regionId]!.requirements.FirstOrDefault(req => req.type == RequirementData.RequirementTypeEnum.IsRegionCompleted)?.item;
            if (before is null) return number;
            if (!data.ContainsKey(before))
            {
                EngineConsole.LogError("Required region not found " + before);
                return -1;
            }
            regionId = before;
        }
        throw new InvalidDataException($"The region '{regionId}' waits for itself");
    }
}
