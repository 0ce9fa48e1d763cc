/*
 * Claims a reward step with a given best rating and checks the answer, the messages and what is
 * remembered after a restart. Seasonal steps depend on the date as well.
 */
using Halden.Progression.TrophyRoad;
using Server.Players;

namespace Tests;

public sealed class RoadClaimTests
{
    const string season = "2026-01-01T12:00Z", rest = "2026-01-04T12:00Z";

    [Theory]
    [InlineData(season, 20, "paper_1", true)]
    [InlineData(season, 19, "paper_1", false)]
    [InlineData(season, 500, "league_cork", false)]
    [InlineData(season, 500, "nowhere", false)]
    [InlineData(season, 3450, "comet_1", true)]
    [InlineData(rest, 3450, "comet_1", false)]
    [InlineData(rest, 3450, "moonstone_5", true)]
    public void The_best_rating_opens_a_step_for_one_claim(string time, int best, string step, bool isGranted)
    {
        using var server = new ServerAlone(time);
        var guest = server.LogIn(1);
        // The current rating is 0, so the best one alone can open the step.
        server.Get<PlayerStore>().Rate(1, 0, best: best);

        Assert.Equal(isGranted, guest.Commits(new TrophyRoadClaimReward { stepId = step }));
        Assert.Equal(isGranted ? ["sync.trophy", "apply_rewards"] : [], guest.Heard.Where(push => push is "sync.trophy" or "apply_rewards"));

        // Restarts the server without moving the clock. The claim must come from the store, and a
        // second one must fail.
        server.StayOffUntil(time);
        guest = server.LogIn(1);
        Assert.Equal(isGranted ? [step] : [], guest.HeardOf<OnSyncTrophyRoadCommand>().Single().claimedStepIds);
        Assert.False(guest.Commits(new TrophyRoadClaimReward { stepId = step }));
    }
}
