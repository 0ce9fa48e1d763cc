using Halden.Common;
using Halden.Data;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Pve;

/// <summary>All that the player has reached in survival. Times are Unix seconds.</summary>
[CommandData("xclient.sync_pve")]
public sealed class OnSyncPveCommand : IData
{
    [DataName("not_finished_match")] public PvEMatchData? notFinishedMatch;
    /// <summary>The one region that is being opened, and when that ends.</summary>
    [DataName("open_regions_endtime")] public Dictionary<string, long> openingRegionsTime = [];
    [DataName("opened_regions")] public string[] openedRegions = [];
    [DataName("regions")] public Dictionary<string, SyncRegionData> regions = [];

    public sealed class SyncRegionData : IData
    {
        [DataName("current_map_index")] public int mapIndex;
        [DataName("is_completed")] public bool isCompleted;
        /// <summary>Only the first one is played.</summary>
        [DataName("maps")] public SyncMapData[] maps = [];
    }

    public sealed class SyncMapData : IData
    {
        [DataName("ident")] public string mapId = "";
        [DataName("best_time")] public int bestTime;
        [DataName("defeated_forts")] public DefeatedCampsData[] defeatedCamps = [];
        [DataName("is_completed")] public bool isCompleted;
        /// <summary>From 0 to 100.</summary>
        [DataName("unfogged_land_percentage")] public int exploredPercent;
    }
}

/// <summary>An unfinished match that the server keeps.</summary>
public sealed class PvEMatchData : IData
{
    [DataName("endtime")] public long endTime;
    [DataName("region")] public string regionId = "";
    [DataName("map_id")] public string mapId = "";
    [DataName("match_key")] public string matchKey = "";
    [DataName("deck_name")] public string deckName = "";
    /// <summary>Earned and not yet claimed.</summary>
    [DataName("reward")] public ItemData[] rewards = [];
    [DataName("ingame_time")] public int inGameTime;
    [DataName("unfogged_perc")] public int exploredPercent;
    [DataName("defeated_forts")] public DefeatedCampsData[] defeatedCamps = [];
}

public sealed class DefeatedCampsData : IData
{
    [DataName("card")] public CardId cardId;
    /// <summary>The camp's cell on the map.</summary>
    [DataName("tile")] public int tile;
}

/// <summary>Asks for <see cref="OnSyncPveCommand"/>.</summary>
[CommandData(BackEnum.Game, "xserver.sync_pve")]
public sealed class ForceSyncPveCommand : IData;
