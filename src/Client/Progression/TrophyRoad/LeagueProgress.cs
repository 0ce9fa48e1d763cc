using Halden.Progression.Leagues;

namespace Halden.Progression.TrophyRoad;

/// <summary>Turns ratings into progress within a league. All steps are equally far apart, however much rating they take.</summary>
/// <param name="next">Its beginning ends the last way; null after the highest league.</param>
public sealed class LeagueProgress(PvpRoadLeagueInfoModel league, LeagueModel? next)
{
    readonly int[] marks = [league.ReqExp, .. league.Rewards.Values.Select(step => step.ReqExp)];

    /// <summary>One to each step, and one from there to the next league.</summary>
    public int Ways => marks.Length;

    /// <summary>The ways that lie behind a rating.</summary>
    public float GetAmount(int rating)
    {
        int reached = Array.FindLastIndex(marks, mark => mark <= rating);
        if (reached < 0) return 0;
        int end = reached + 1 < marks.Length ? marks[reached + 1] : next?.RequiredMaxRating ?? 0;
        return end <= rating ? reached + 1 : reached + (float)(rating - marks[reached]) / (end - marks[reached]);
    }
}
