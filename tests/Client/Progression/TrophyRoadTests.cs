/*
 * Tests the progress bar towards the next league, first as bare arithmetic and then as the widget
 * in the menu. The widget test feeds simulated user and event messages to the client and reads
 * back which of three parts are visible: the way, the season timer and the claim notice. Its
 * messages build on each other, so the order of the steps matters.
 */
using Engine;
using Halden.App;
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Net;
using Halden.Progression.Leagues;
using Halden.Progression.TrophyRoad;
using Halden.Ui.Home;

namespace Tests;

public sealed class TrophyRoadTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("road");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// The league starts at 100, has steps at 120 and 220 and ends at 320, and each stretch counts
    /// as 1 whatever its length. A rating of 110 is half of the first, .5, and 170 is halfway
    /// through the second, 1.5. Ratings outside the league are held at 0 and 3.
    /// </summary>
    [Theory]
    [InlineData(99, 0)]
    [InlineData(100, 0)]
    [InlineData(110, .5f)]
    [InlineData(120, 1)]
    [InlineData(170, 1.5f)]
    [InlineData(270, 2.5f)]
    [InlineData(400, 3)]
    public void Each_step_of_a_league_is_as_long_as_the_others(int rating, float amount)
    {
        var road = new PvpRoadLeagueInfoModel("cork");
        road.SetBaseInfo("", 100, []);
        road.AddStep("first", new(120, false, []));
        road.AddStep("second", new(220, false, []));
        var league = new LeagueModel("felt", new()
        {
            reqs = [new() { type = Halden.Data.RequirementData.RequirementTypeEnum.MaxRating, count = 320 }],
        });
        Assert.Equal(amount, new LeagueProgress(road, league).GetAmount(rating));
        // Without a next league the last stretch has no end to measure against, so reaching 220
        // already fills the bar.
        Assert.Equal(rating >= 220 ? 3 : amount, new LeagueProgress(road, null).GetAmount(rating));
    }

    [Fact]
    public void The_best_players_see_their_way_while_a_season_runs_and_the_time_while_none_does()
    {
        using var game = SignedIn.EnterMenu(folder);
        var commands = TheGame.GetClass<QvCommandServer>();
        var widget = game.Root.GetBelow<TrophyRoadWidgetView>().Single();
        (bool HasWay, bool HasTime, bool HasClaim) Look() => (
            widget.Object.GetBelow<SeparatedProgressBar>().Any(),
            IsSeen("nextSeasonLabel"),
            IsSeen("availableRewardNotificationContainer"));
        // The object must exist even when hidden; what is tested is whether it is live.
        bool IsSeen(string name) => widget.Object.Find(name)!.IsLive;

        Assert.Equal((true, false, false), Look());
        var firstStep = widget.Object.GetBelow<SeparatedProgressBar>().Single().GetSeparator(1)!;
        // The reward icon must stand at the separator of the first step.
        Assert.Equal(firstStep.Position.X, game.See("rewardIcon").Rect.Position.X, .5);
        commands.SimulateCommand(new OnSyncUserCommand
        {
            data = new()
            {
                leagueId = "clockmaker",
                level = 1,
                rating = 4100,
                maxRating = 4100,
                biomes = new() { activeBiomeId = "biome_forest" },
            },
        });
        Assert.Equal((true, false, true), Look());
        Assert.False(IsSeen("rewardIcon"));
        long start = game.GetUtcNow().ToUnixTimeSeconds() + 3 * 3600;
        commands.SimulateCommand(new OnEventStatusChangedCommand
        {
            type = InGameEventTypeEnum.TopLeague,
            state = InGameEventStateTypeEnum.Inactive,
            nextStartTimeStamp = start,
        });
        // Running 61 seconds takes the timer from three hours to 2h 58m 59s, shown as 2h 58m. It
        // also proves that the label is refreshed.
        game.Run(61);
        Assert.Equal((false, true, true), Look());
        Assert.Equal("Next season in 2h 58m", widget.Object.Find("nextSeasonLabel")!.Get<Text>()!.Value);

        game.ExpectException("League not found: tomorrow");
        foreach (string none in (string[])["", "tomorrow"])
        {
            // Going back to the top league first fills the widget again, so each pass shows that
            // it is really cleared.
            Enter("clockmaker");
            Assert.Equal((false, true, true), Look());
            Enter(none);
            Assert.Equal((false, false, false), Look());
        }
        // The season is still at rest, but a player in a lower league sees the way and no timer.
        Enter("paper");
        Assert.Equal((true, false, false), Look());
        game.See("rewardIcon");
        game.See("icon");

        // Only clockmaker comes with a best rating of 4100; the others get 0, which leaves them no
        // reward to claim.
        void Enter(string league)
        {
            commands.SimulateCommand(new OnSyncUserCommand
            {
                data = new() { leagueId = league, level = 1, maxRating = league == "clockmaker" ? 4100 : 0, biomes = new() { activeBiomeId = "biome_forest" } },
            });
            game.Run(2);
        }
    }
}
