namespace Halden.Progression.TrophyRoad;

/// <summary>The player has pressed a step's take button.</summary>
public sealed record OnTrophyRoadClaimReward(PvpRoadLeagueRewardView View, string LeagueId, string StepId);
