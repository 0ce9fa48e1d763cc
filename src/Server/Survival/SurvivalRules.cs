using Halden.Data;
using Quillfen.Stratum.Data;

namespace Server.Survival;

/// <summary>What only the server knows of the regions.</summary>
sealed class SurvivalRules : IData
{
    /// <summary>What the first fall of a camp brings, by the rarity of its card.</summary>
    [DataName("copies_of_a_camp_card")] public Dictionary<CardRarityEnum, int> campCopies = [];
    [DataName("regions")] public Dictionary<string, RegionRules> regions = [];

    public sealed class RegionRules : IData
    {
        [DataName("coins_a_minute")] public int coinsAMinute = 0;
        /// <summary>For the first match in which all fog is lifted.</summary>
        [DataName("coins_for_exploring")] public int coinsForExploring = 0;
        [DataName("enemy_level")] public int enemyLevel = 1;
    }
}
