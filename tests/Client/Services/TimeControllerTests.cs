/*
 * Checks that end times given by the server become correct countdowns on the client.
 * TimeController translates a server timestamp into the game's real-time clock, which runs on
 * evenly whatever the calendar says. One test sets the server's time directly, the other signs in
 * and moves the calendar by decades.
 */
using Engine;
using Halden.Data;
using Halden.InGameEvents;
using Halden.Match;
using Halden.Net;
using Halden.Pve;
using Halden.Services;
using Quillfen.Stratum.Events;
using Server.Survival;

namespace Tests;

public class TimeControllerTests
{
    [Fact]
    public void The_servers_clock_tells_when_something_ends_here()
    {
        using var game = new HeadlessGame();
        var scope = game.App.Scope;
        var time = scope.Get<TimeController>();
        var match = scope.Get<GameService>();
        long here = game.GetUtcNow().ToUnixTimeSeconds();

        time.SetTime(here + 60);
        // The server is 60 seconds ahead, so something that ends 120 seconds after the local time
        // is 60 seconds away.
        Assert.Equal(60, time.GetRealTimeSinceStartup(here + 120) - game.App.Loop.Clock.Real, .1);
        // The same moment in milliseconds is recognised and gives the same result.
        Assert.Equal(60, time.GetRealTimeSinceStartup((here + 120) * 1000) - game.App.Loop.Clock.Real, .1);

        // During a match the servers' time is already old when it arrives.
        scope.Get<EventDispatcher>().Trigger(new OnLatencyUpdate(2000));
        match.CurrentGame = new() { IsValid = true };
        time.SetTime(here + 60);
        // The latency of 2000 milliseconds has aged the server's time by two seconds, which leaves
        // 58 of the 60.
        Assert.Equal(58, time.GetRealTimeSinceStartup(here + 120) - game.App.Loop.Clock.Real, .1);
    }

    [Fact]
    public void Countdowns_go_on_when_the_computers_clock_is_set()
    {
        using var game = SignedIn.EnterMenu();
        game.OnServer<RegionStore>(regions => regions.Save(game.Self(), new("pond", game.GetUtcNow().AddMinutes(5).ToUnixTimeSeconds())));
        double[] left = TimesLeft();
        foreach (int years in (int[])[-56, 56])
        {
            game.MoveCalendar(TimeSpan.FromDays(365.25 * years));
            double[] now = TimesLeft();
            // Between two readings a few seconds pass, half a second of them in TimesLeft, and
            // both countdowns may shrink by that much but not by years.
            Assert.All(now.Zip(left), times => Assert.InRange(times.Second - times.First, 4.5, 7.5));
            left = now;
        }

        double[] TimesLeft()
        {
            game.Get<QvCommandServer>().SendCommandAndForget<ForceSyncPveCommand>();
            game.Run(.5);
            double dayEnds = game.Get<InGameEventsController>().GetExpireRealTime(InGameEventTypeEnum.DailyDeals);
            return [dayEnds - game.Get<Clock>().Real, game.Get<PveService>().GetOpenRegionTimeLeft()];
        }
    }
}
