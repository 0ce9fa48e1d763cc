/*
 * Carries a player's match totals, read by DataName keys and zero until filled; UserProfileModel
 * can hold it beside the profile.
 */
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Data.Profile;

/// <summary>What a player has played so far.</summary>
public sealed class UserStat : IData
{
    [DataName("id")] public PlayerId userId;
    [DataName("pvp_win_total")] public long pvpWinTotal;
    [DataName("pvp_lose_total")] public long pvploseTotal;
    [DataName("pvp_draw_total")] public long pvpDrawTotal;
    /// <summary>
    /// Filled from "pve_stars_total", so these are PvE stars.
    /// </summary>
    [DataName("pve_stars_total")] public long pvpStarsTotal;
    [DataName("pve_completed_maps")] public long pveCompletedMaps;
}
