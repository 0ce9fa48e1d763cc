using Halden.Data;

namespace Halden.Pve;

/// <summary>What one survival match has changed. Times are seconds, progress is a share from 0 to 1.</summary>
/// <param name="BonusTime">The time for which <paramref name="BonusTimeReward"/> pays.</param>
public sealed record PveResultsModel(
    GameResultEnum Result, string RegionId, float MaxMatchTime,
    float PreviousSurviveTime, float CurrentSurviveTime, float BestSurviveTime,
    float PreviousExploreProgress, float CurrentExploreProgress, float BestExploreProgress,
    int PreviousCampCount, int CampsCount, int MaxCampsCount,
    float BonusTime, ItemData? BonusTimeReward,
    ItemData[] SurviveRewards, ItemData[] ExploreRewards, ItemData[] CampRewards)
{
    /// <summary>A goal was still open before the match.</summary>
    public bool HasRewards =>
        PreviousSurviveTime < MaxMatchTime || PreviousExploreProgress < 1 || PreviousCampCount < MaxCampsCount;
    public bool HasBonusTimeReward => BonusTimeReward != null;
}
