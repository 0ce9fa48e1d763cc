/*
 * Describes a league as the "leagues" dictionary stores it; LeagueService wraps it in a
 * LeagueModel.
 */
using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Progression.Leagues;

public sealed class LeagueData : IData
{
    [DataName("client/league_icon_path")] public string icon = "";
    [DataName("add_to_leaderboard")] public bool isLeaderBoard;
    /// <summary>Its players compete in seasons.</summary>
    [DataName("is_top_league")] public bool isTopLeague;
    /// <summary>
    /// Sorts the leagues ascending, the lowest first.
    /// </summary>
    [DataName("order")] public int order;
    /// <summary>
    /// Without requirements the league begins at rating 0.
    /// </summary>
    [DataName("reqs")] public RequirementData[] reqs = [];
}
