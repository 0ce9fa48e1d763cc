using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Pve;

/// <summary>A survival region in the data files.</summary>
public sealed class PveRegionData : IData
{
    /// <summary>Only the first one is played.</summary>
    [DataName("maps")] public PveMapData[] mapIds = [];
    /// <summary>Minutes from the win in the region before until this one opens.</summary>
    [DataName("opening_delay_min")] public float delay;
    [DataName("reqs")] public RequirementData[] requirements = [];
    [DataName("rewards")] public ItemData[] surviveRewards = [];

    public sealed class PveMapData : IData
    {
        [DataName("map_id")] public string mapId = "";
        [DataName("biome_id")] public string biomeId = "";
        /// <summary>Names one of the match lengths in the settings.</summary>
        [DataName("match_duration_type")] public string matchDurationType = "";
        /// <summary>Seconds for which an unfinished match is kept.</summary>
        [DataName("saved_match_lifetime")] public long matchSaveTime;
    }

    /// <summary>A reward for each full stretch of time in a match. No region has one so far.</summary>
    public sealed class RewardsForInGameData : IData
    {
        [DataName("divider")] public int divider;
        [DataName("reward")] public ItemData[] reward = [];
    }
}
