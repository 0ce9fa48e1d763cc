/*
 * Gives a read-only form of a league's entry, computed once at construction. An id "gold" yields
 * the title key "league_title_gold". The starting rating comes from a single rating requirement,
 * and a second one makes the constructor throw.
 */
using static Halden.Data.RequirementData;

namespace Halden.Progression.Leagues;

public sealed class LeagueModel(string id, LeagueData data)
{
    public string Id { get; } = id;
    /// <summary>The key of its title.</summary>
    public string Name { get; } = "league_title_" + id;
    public string Icon { get; } = data.icon;
    public int Order { get; } = data.order;
    public bool IsLeaderBoard { get; } = data.isLeaderBoard;
    public bool IsTopLeague { get; } = data.isTopLeague;
    /// <summary>The rating at which it begins.</summary>
    public int RequiredMaxRating { get; } =
        data.reqs.SingleOrDefault(req => req.type is RequirementTypeEnum.Rating or RequirementTypeEnum.MaxRating)?.count ?? 0;
}
