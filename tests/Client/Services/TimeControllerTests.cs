using Engine;
using Halden.Data;
using Halden.InGameEvents;
using Halden.Match;
using Halden.Services;
using Quillfen.Stratum.Events;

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
        Assert.Equal(60, time.GetRealTimeSinceStartup(here + 120) - game.App.Loop.Clock.Real, .1);
        Assert.Equal(60, time.GetRealTimeSinceStartup((here + 120) * 1000) - game.App.Loop.Clock.Real, .1);

        // During a match the servers' time is already old when it arrives.
        scope.Get<EventDispatcher>().Trigger(new OnLatencyUpdate(2000));
        match.CurrentGame = new() { IsValid = true };
        time.SetTime(here + 60);
        Assert.Equal(58, time.GetRealTimeSinceStartup(here + 120) - game.App.Loop.Clock.Real, .1);
    }

    [Fact]
    public void The_servers_time_goes_on_when_the_computers_clock_is_set()
    {
        using var game = SignedIn.EnterMenu();
        double TimeLeft() => game.Get<InGameEventsController>().GetExpireRealTime(InGameEventTypeEnum.DailyDeals) - game.Get<Clock>().Real;
        double left = TimeLeft();
        foreach (int years in (int[])[-56, 56])
        {
            game.MoveCalendar(TimeSpan.FromDays(365.25 * years));
            left -= 5.5;
            Assert.Equal(left, TimeLeft(), 2d);
        }
    }
}
