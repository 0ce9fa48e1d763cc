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
    public int Stars => (IsCompleted ? 1 : 0) + (Explored >= 1 ? 1 : 0) + (DefeatedCamps.Count >= MaxCamps ? 1 : 0);

    public void SetPlayerData(bool isOpened, OnSyncPveCommand.SyncMapData progress, int maxCamps)
    {
        IsOpened = isOpened;
        IsCompleted = progress.isCompleted;
        BestTime = progress.bestTime;
        Explored = progress.exploredPercent / 100f;
        DefeatedCamps = progress.defeatedCamps.Where(camp => camp.cardId.Value is not null).ToDictionary(camp => camp.tile, camp => camp.cardId);
        MaxCamps = Math.Max(maxCamps, DefeatedCamps.Count);
    }
}
