using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Biomes;

/// <summary>One look of the battlefield; all texts are keys of assets.</summary>
public sealed class BiomeData : IData
{
    [DataName("client/preview")] public string preview = "";
    [DataName("client/water")] public string water = "";
    [DataName("client/environment")] public string environment = "";
    [DataName("client/environment_pve")] public string environmentPvE = "";
    [DataName("client/water_pve")] public string waterPvE = "";
    /// <summary>The tile that lights up ground to build on; empty for the usual one.</summary>
    [DataName("client/highlight")] public string highlight = "";
    /// <summary>For a tile the one that this biome shows in its place; below, the same for towers. Others stay as they are.</summary>
    [DataName("client/turfs")] public Dictionary<string, string> turfs = [];
    [DataName("client/towers")] public Dictionary<string, string> towers = [];
    [DataName("reqs")] public List<RequirementData> reqs = [];
}
