using Halden.Combat.Maps;
using Quillfen.Stratum.Data;

namespace Halden.Tools.MapGenerator;

/// <summary>All that decides a generated map. Lengths are map cells, chances are percent.</summary>
public sealed class RandomMapSettings : IData
{
    public const int RandomSeed = -1;

    [DataName("width")] public int width;
    [DataName("height")] public int height;
    /// <summary>The share of water before the land is smoothed.</summary>
    [DataName("randomFillPercent")] public int randomFillPercent;
    /// <summary>The edge of the grid that stays without land.</summary>
    [DataName("restrictMapZone")] public int restrictMapZone;
    [DataName("treeFillPercent")] public int treeFillPercent;
    /// <summary>The chance that a wall of rock between regions becomes water.</summary>
    [DataName("rocksToWaterFillPercent")] public int rocksToWaterFillPercent;
    [DataName("distanceBetweenRegions")] public int distanceBetweenRegions;
    [DataName("seed")] public int seed;
    /// <summary>How far the start point of a region may be moved.</summary>
    [DataName("noiseRadius")] public int noiseRadius;
    /// <summary>By distance from the nexus region: the share of regions that get a second mana point.</summary>
    [DataName("additional_mana_rules")] public float[] additionalManaRules = [];
    [DataName("baseTile")] public string baseTile = "";
    /// <summary>One for each value of the exported grid: see <see cref="RandomMapGenerator"/>.</summary>
    [DataName("turf_ids")] public MapData.TurfInfo[] turfIds = [];
    /// <summary>The nexus, the mana point, the fort, the wave gate, then the towers of camps.</summary>
    [DataName("entity_ids")] public MapData.EntityInfo[] entityIds = [];
    [DataName("towers_id")] public TowerSettings[] towers = [];
    /// <summary>The power of all towers of a camp together.</summary>
    [DataName("fort_power")] public RegionSettings fortPower = new();
    /// <summary>The most power of one tower.</summary>
    [DataName("card_power")] public RegionSettings cardPower = new();
    [DataName("amount_barracks")] public RegionSettings amountBarracks = new();
    /// <summary>A region's gate is drawn among so many of its shore cells that are farthest from the nexus.</summary>
    [DataName("gates_random_count")] public int gatesRandomCount;
    /// <summary>Which sequence numbers of the wave design enter at which gates: "1" has the nearest.</summary>
    [DataName("wave_distribution")] public Dictionary<string, int[]> waveDistribution = [];
    /// <summary>Gates are further from the nexus than this.</summary>
    [DataName("portal_safe_zone")] public int portalSafeZone;
    [DataName("tower_restrict_zone")] public int minTowerDistance;
    [DataName("tree_restrict_zone_for_env")] public int minTreeDistanceForEnv;
    [DataName("tree_restrict_zone")] public int minTreeDistance;
    /// <summary>Camps are further from the nexus than this.</summary>
    [DataName("nexus_safe_zone")] public int minTowerDistanceForNexus;
    /// <summary>The first mana point lies just beyond this from the nexus; a camp reaches one cell further from its fort.</summary>
    [DataName("nexus_mana_safe_zone")] public int nexusBuildArea;
    /// <summary>Keeps mana points apart.</summary>
    [DataName("mana_safe_zone")] public int manaSafeZone;
}

/// <summary>A kind of tower that camps may have.</summary>
public sealed class TowerSettings : IData
{
    [DataName("id")] public string id = "";
    [DataName("is_barrack")] public bool isBarrack;
    [DataName("power")] public int power;
}

/// <summary>A value by a region's distance from the nexus region.</summary>
public sealed class RegionSettings : IData
{
    [DataName("nexus_region")] public int nexusRegion;
    [DataName("neighbors")] public int neighbors;
    [DataName("other")] public int other;

    /// <summary>The nexus region has no camp, so its value is never asked for.</summary>
    public int For(Region region) => region.distanceForNexus switch { 1 => neighbors, >= 2 => other, _ => 0 };
}
