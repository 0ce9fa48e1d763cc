using Halden.Data;

namespace Halden.Pve;

public sealed class PveRegionModel(string regionId, PveRegionData data)
{
    readonly PveRegionData.PveMapData map = data.mapIds[0];

    public string RegionId { get; } = regionId;
    public string MapId => map.mapId;
    public string BiomeId => map.biomeId;
    public string MatchDurationType => map.matchDurationType;
    public float MatchSaveTime => map.matchSaveTime;
    public ItemData[] SurviveRewards => data.surviveRewards;
}
