using Halden.Common;
using Halden.Data;

namespace Halden.Pve;

/// <summary>A region, and what the player has reached in it.</summary>
public sealed class PveRegionModel(string regionId, int number, PveRegionData data)
{
    readonly PveRegionData.PveMapData map = data.mapIds[0];

    public string RegionId { get; } = regionId;
    /// <summary>The place on the road, from 1; -1 for a region that the road does not reach.</summary>
    public int Number { get; } = number;
    public string MapId => map.mapId;
    public string BiomeId => map.biomeId;
    public string MatchDurationType => map.matchDurationType;
    public float MatchSaveTime => map.matchSaveTime;
    public ItemData[] SurviveRewards => data.surviveRewards;

    public bool IsOpened { get; private set; }
    public bool IsCompleted { get; private set; }
    /// <summary>In seconds.</summary>
    public float BestTime { get; private set; }
    /// <summary>The part of the map without fog.</summary>
    public float Explored { get; private set; }
    /// <summary>The card that each defeated camp gave, by the camp's cell.</summary>
    public IReadOnlyDictionary<int, CardId> DefeatedCamps { get; private set; } = new Dictionary<int, CardId>();
    public int MaxCamps { get; private set; }
    /// <summary>One each for surviving, for exploring all and for defeating all camps.</summary>
    public int Stars { get; private set; }

    public void SetPlayerData(bool isOpened, bool isCompleted, float bestTime, float explored, Dictionary<int, CardId> defeatedCamps, int maxCamps)
    {
        IsOpened = isOpened;
        IsCompleted = isCompleted;
        BestTime = bestTime;
        Explored = explored;
        DefeatedCamps = defeatedCamps;
        MaxCamps = Math.Max(maxCamps, defeatedCamps.Count);
        Stars = (isCompleted ? 1 : 0) + (explored >= 1 ? 1 : 0) + (defeatedCamps.Count >= maxCamps ? 1 : 0);
    }
}
