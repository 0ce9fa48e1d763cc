/*
 * Holds the region models and the saved match, and answers questions about them. LoadService
 * builds one model per entry of the data file; after that each OnSyncPveCommand overwrites the
 * saved match, the opening region and the progress in those models, then triggers
 * OnSurvivalSyncEnded for the listeners to read again. The models must exist before a sync
 * arrives, since the handler fills only those it finds. End times come as Unix seconds and are
 * compared with clock.Real only after timeController has converted them.
 */
using Engine;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Net;
using Halden.Services;
using Quillfen.Stratum.Events;

namespace Halden.Pve;

/// <summary>The survival regions, and what the player has reached in them.</summary>
public sealed class PveService : IService, IInitializable, IDisposable
{
    const string lastDeckIndexKey = "last_pve_deck_index";
    /// <summary>
    /// With 1000 seconds left, an advert takes off 950 and leaves 50.
    /// </summary>
    const float advertDecrease = .95f;

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapService mapService = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly TimeController timeController = null!;

    OrderedDictionary<string, PveRegionModel> regions = [];
    PvEMatchData? notFinishedMatch;
    string? openingRegionId, currentRegionId;
    double openingRegionRealTimeStamp;

    public void Initialize() => commandServer.RegisterHandler<OnSyncPveCommand>(OnSyncPveCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncPveCommand>(OnSyncPveCommand);

    public async Task LoadService(CancellationToken token)
    {
        var data = (await gameDictionaryFactory.SpawnAsync<string, PveRegionData>("pve_regions", token)).Data;
        var numbers = new RegionNumbers(data);
        regions = new(data.Select(entry => KeyValuePair.Create(entry.Key, new PveRegionModel(entry.Key, numbers[entry.Key], entry.Value!))));
    }

    // Regions

    public PveRegionModel? GetRegion(string regionId) => regions.GetValueOrDefault(regionId);
    /// <summary>In the order of the road.</summary>
    public IEnumerable<PveRegionModel> GetAllRegions() => regions.Values.OrderBy(region => region.Number);

    /// <summary>Where the unfinished match takes place, else the one that is being started.</summary>
    public string? GetCurrentRegionId() => notFinishedMatch is null ? currentRegionId : notFinishedMatch.regionId;
    /// <summary>A survival match is being started there. The region knows its map, so that is not kept.</summary>
    public void SetPveData(string regionId, string mapId) => currentRegionId = regionId;

    public string? GetOpeningRegionId() => openingRegionId;
    /// <summary>
    /// Means something only while GetOpeningRegionId is not null: a sync without an opening region
    /// leaves the last stamp as it was.
    /// </summary>
    public float GetOpenRegionTimeLeft() => (float)Math.Max(0, openingRegionRealTimeStamp - clock.Real);
    /// <summary>How much of that an advert takes off.</summary>
    public float GetOpenRegionAdDecreaseTime() => advertDecrease * GetOpenRegionTimeLeft();

    // The unfinished match

    public PvEMatchData? GetRawSavedMatch() => notFinishedMatch;
    public bool IsMatchInProgress(string regionId) => notFinishedMatch?.regionId == regionId && SecondsUntil(notFinishedMatch.endTime) > 0;

    /// <summary>It does not run down during a match.</summary>
    public float GetExistsMatchTimeLeft()
    {
        // The time played is added back, which holds the result still: with 600 seconds left at
        // the start and 100 played, SecondsUntil gives 500 and the sum is 600 again.
        double played = gameService.CurrentGame is { } game ? clock.Real - game.MatchStartRealTime : 0;
        return notFinishedMatch is null ? 0 : (float)Math.Max(0, SecondsUntil(notFinishedMatch.endTime) + played);
    }

    public string GetExistsMatchKey() => notFinishedMatch?.matchKey ?? "";
    public string GetSavedMatchDeckName() => notFinishedMatch?.deckName ?? "";
    public bool HasRewardsForCurrentMatch() => notFinishedMatch?.rewards.Length > 0;
    public bool HasOpenCardInSavedMatch(int tile) => GetOpenCardsInSavedMatch().ContainsKey(tile);
    public Dictionary<int, CardId> GetOpenCardsInSavedMatch() => notFinishedMatch?.defeatedCamps.ToDictionary(camp => camp.tile, camp => camp.cardId) ?? [];

    public int GetLastPveDeckIndex() => preferences.GetInt(lastDeckIndexKey);
    public void SetLastPveDeckIndex(int index) => preferences.Set(lastDeckIndexKey, index);

    double SecondsUntil(long time) => timeController.GetRealTimeSinceStartup(time) - clock.Real;

    void OnSyncPveCommand(OnSyncPveCommand command)
    {
        // From here on the saved match alone tells the current region, until SetPveData names one
        // again.
        currentRegionId = null;
        notFinishedMatch = command.notFinishedMatch;
        (openingRegionId, long opensAt) = command.openingRegionsTime.FirstOrDefault();
        // An empty dictionary yields a pair with a null key, which means that no region is being
        // opened.
        if (openingRegionId is not null) openingRegionRealTimeStamp = timeController.GetRealTimeSinceStartup(opensAt);
        foreach (var region in regions.Values)
        {
            var progress = command.regions.GetValueOrDefault(region.RegionId)?.maps[0];
            // Decided before the default below is put in: a region that the command leaves out
            // counts as closed, even if openedRegions names it, and then gets zero time and no
            // camps.
            bool isOpened = progress is not null && command.openedRegions.Contains(region.RegionId);
            progress ??= new();
            // Camps without a card value are left out of the count of defeated ones. The tile is
            // the key, so a tile sent twice would throw.
            var camps = progress.defeatedCamps.Where(camp => camp.cardId.Value is not null).ToDictionary(camp => camp.tile, camp => camp.cardId);
            int maxCamps = mapService.GetCampsNum(region.MapId);
            region.SetPlayerData(isOpened, progress.isCompleted, progress.bestTime, progress.exploredPercent / 100f, camps, maxCamps);
        }
        // Comes last, so that a listener which asks at once finds all regions up to date.
        eventDispatcher.Trigger<OnSurvivalSyncEnded>();
    }
}
