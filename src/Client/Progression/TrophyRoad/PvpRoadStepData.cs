using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Progression.TrophyRoad;

/// <summary>A place on the trophy road: where a league begins, or something to claim.</summary>
public sealed class PvpRoadStepData : IData
{
    public enum StepTypeEnum
    {
        Unknown,
        [DataName("league")] League,
        [DataName("claim")] Step,
    }

    [DataName("client/stage_type")] public StepTypeEnum stepType;
    [DataName("client/stage_order")] public int order;
    [DataName("client/stage_preview")] public string preview = "";
    [DataName("league")] public string leagueId = "";
    [DataName("reqs")] public RequirementData[] reqs = [];
    [DataName("rewards")] public ItemData[] rewards = [];
    /// <summary>What the player gets without claiming it.</summary>
    [DataName("client/rewards_unlock")] public ItemData[] autoRewards = [];

    /// <summary>The best rating that reaches it.</summary>
    public int RequiredRating =>
        reqs.SingleOrDefault(req => req.type == RequirementData.RequirementTypeEnum.MaxRating)?.count ?? 0;

    public IEnumerable<ItemData> GetRewards() => rewards.Concat(autoRewards);
}
