/*
 * Joins a biome's data with one player's standing towards it. The two flags are fixed when the
 * model is made, so one kept across a change of biome still shows the old state; ask BiomeService
 * for a new one.
 */
using Halden.Data;

namespace Halden.Combat.Biomes;

/// <summary>A biome as one player has it.</summary>
public sealed class BiomeModel(string biomeId, bool isActive, bool isAllowed, BiomeData data)
{
    public string BiomeId { get; } = biomeId;
    public bool IsActive { get; } = isActive;
    public bool IsAllowed { get; } = isAllowed;
    public string Environment => data.environment;
    public string EnvironmentPvE => data.environmentPvE;
    public string Highlight => data.highlight;
    public string Preview => data.preview;
    public string Water => data.water;
    public string WaterPvE => data.waterPvE;
    public IReadOnlyDictionary<string, string> Towers => data.towers;
    public IReadOnlyDictionary<string, string> Turfs => data.turfs;
    public IReadOnlyList<RequirementData> Reqs => data.reqs;

    /// <summary>
    /// For "biome_forest" the key is "biome_forest_name".
    /// </summary>
    public string GetLocalizationKey() => BiomeId + "_name";
}
