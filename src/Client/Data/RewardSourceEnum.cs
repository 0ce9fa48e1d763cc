using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>Where a reward came from; any text that is none of these is <see cref="Custom"/>.</summary>
public enum RewardSourceEnum
{
    Custom,
    [DataName("unknown")] Unknown,
    [DataName("fort_defeat")] SurvivalCamps,
    [DataName("pve_ingame_time")] SurvivalTime,
    [DataName("pve_match_win")] SurvivalSurvive,
    [DataName("pve_unfog")] SurvivalExplore,
    [DataName("pvp_shop")] PvpShop,
    [DataName("store")] Bank,
    [DataName("chest")] Chest,
    [DataName("match_reward_bonus")] MatchBonus,
}
