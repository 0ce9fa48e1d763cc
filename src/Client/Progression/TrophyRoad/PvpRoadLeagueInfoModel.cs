/*
 * Holds one league of the road: its base data, set in one go by SetBaseInfo, and its claimable
 * steps, added singly by AddStep. Readers take the last step for the highest, so steps must be
 * added in rising order of rating.
 */
using Halden.Data;

namespace Halden.Progression.TrophyRoad;

/// <summary>One league's part of the road.</summary>
public sealed class PvpRoadLeagueInfoModel(string leagueId)
{
    public string LeagueId { get; } = leagueId;
    public string? Preview { get; private set; }
    /// <summary>The rating at which the league begins.</summary>
    public int ReqExp { get; private set; }
    public ItemData[] BaseRewards { get; private set; } = [];
    /// <summary>What can be claimed, by step.</summary>
    public OrderedDictionary<string, Reward> Rewards { get; } = [];

    public void SetBaseInfo(string preview, int reqExp, IEnumerable<ItemData> baseRewards)
    {
        Preview = preview;
        ReqExp = reqExp;
        // A copy, so later changes to the given sequence do not reach the league.
        BaseRewards = [.. baseRewards];
    }

    /// <summary>
    /// Throws if the league already has a step with this id.
    /// </summary>
    public void AddStep(string stepId, Reward reward) => Rewards.Add(stepId, reward);

    public sealed class Reward(int reqExp, bool taken, ItemData[] items)
    {
        public int ReqExp { get; } = reqExp;
        public bool Taken { get; set; } = taken;
        public ItemData[] Items { get; } = items;
    }
}
