/*
 * Checks what the game does when the computer sleeps: whether it pauses, restarts or ends the
 * match, and whether events that fell into the sleep are told afterwards. The first test feeds
 * SleepWatch with an uptime of its own, and others use Sleep or KillClient of the harness. For the
 * events, EnterBefore places a prepared player eleven seconds before a given moment, the test lets
 * that moment pass, and AssertTold takes the rewards and counts the windows confirmed.
 */
using System.Diagnostics;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Match;
using Halden.Net;
using Halden.Ui.Oops;
using Quillfen.Stratum.Events;
using Server.Players;
using Server.Progression;

namespace Tests;

public sealed class SleepTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("sleep");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Ten seconds is the limit: 10 is told only as a pause and its end, 10.5 restarts as well. In
    /// a match a longer sleep shows the fatal window in place of the restart, and thirty beats of
    /// one second are no sleep at all.
    /// </summary>
    [Theory]
    [InlineData(1, false, ""), InlineData(10, false, "True False"), InlineData(10.5, false, "True False restart")]
    [InlineData(12, true, "True False"), InlineData(30, false, "", true)]
    public void A_long_sleep_but_no_slow_frame_begins_the_game_anew_and_ends_a_match(
        double seconds, bool isInMatch, string heard, bool keepsRunning = false)
    {
        using var game = SignedIn.EnterMenu(folder);
        if (isInMatch)
        {
            game.Get<GlobalStateController>().StartPractice();
            game.Run(10);
            Assert.True(TheGame.GetClass<GameController>().IsGameRunning);
        }
        var events = new List<string>();
        game.Get<EventDispatcher>().Subscribe<OnAppPause>(pause => events.Add($"{pause.PauseStatus}"));
        game.Get<EventDispatcher>().Subscribe<OnRestart>(() => events.Add("restart"));

        var uptime = TimeSpan.Zero;
        using var watch = new SleepWatch(() => uptime);
        if (keepsRunning)
            for (int beat = 0; beat < seconds; beat++)
            {
                uptime += TimeSpan.FromSeconds(1);
                watch.Beat();
            }
        else uptime += TimeSpan.FromSeconds(seconds);
        watch.Report(game.App.System);
        // The second report must add nothing, as the sleep has been told already.
        watch.Report(game.App.System);
        game.Run(5);

        Assert.Equal(heard, string.Join(' ', events));
        Assert.Equal(isInMatch, game.Get<OopsPresenter>().IsShown);
        Assert.Equal(!isInMatch, game.Get<GlobalStateController>().IsInMainMenu);
    }

    [Fact]
    public void A_sleep_while_a_match_is_being_connected_is_no_error()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.Get<GlobalStateController>().StartPractice();
        var combat = game.Get<QvServerFacade>().Combat;
        // Stops in the gap where the combat connection is wanted but not yet made.
        game.RunUntil(() => combat.IsWanted);
        Assert.False(combat.IsConnected);
        game.Sleep(TimeSpan.FromMinutes(1));
        game.Run(5);
        Assert.False(game.Get<OopsPresenter>().IsShown);
    }

    /// <summary>The server on the same machine wakes as well, and may be the first to see that the Duel Shop has ended.</summary>
    [Fact]
    public void What_was_earned_in_a_sleep_is_shown_after_it()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.MoveCalendar(TimeSpan.FromDays(2)); // Saturday, when the shop is open.
        game.OnServer<Rewards>(rewards => rewards.Grant(game.Self(), new ItemData(CurrencyTypeEnum.PvpShop, 7)));
        game.Sleep(TimeSpan.FromDays(3));
        game.Run(6);
        Assert.True(game.Get<RewardsPresenter>().IsShown);
        game.TakeAllRewards();
        game.AssertMirrorsServer();
    }

    /// <param name="end">Of the Duel Shop, of a season, or of the rest between two.</param>
    /// <param name="popups">Of the top leagues.</param>
    /// <param name="rewards">The windows with what it brings.</param>
    [Theory, MemberData(nameof(Sleeps))]
    public void What_has_ended_in_a_sleep_is_told_once_and_soon(string end, int popups, int rewards, double seconds, bool isInMatch)
    {
        using var game = EnterBefore(end);
        if (isInMatch) game.Get<GlobalStateController>().StartPractice();
        game.Run(10);

        // After the 10 seconds above one is left, so both 5 and 11 seconds reach past the end.
        // Only 11 is beyond the limit and breaks off a match; after 5 it is ended and left by
        // hand.
        game.Sleep(TimeSpan.FromSeconds(seconds));
        game.Run(7);
        if (isInMatch)
        {
            Assert.Equal(seconds > 10, game.Get<OopsPresenter>().IsShown);
            if (seconds > 10) game.Click("restartButton");
            else
            {
                TheGame.GetClass<GameController>().ForceEndGame();
                game.Run(5);
                game.Click("leaveGameButton");
            }
            game.Run(7);
        }
        AssertTold(game, popups, rewards);
    }

    [Fact]
    public void What_ends_just_after_the_game_was_killed_is_told_when_it_is_back()
    {
        using var game = EnterBefore("2026-01-04T04:00Z");
        // 0.05 seconds remain, so the end comes while the client is gone.
        game.Run(10.95); // It is soon back.
        game.KillClient();
        game.Run(7);
        AssertTold(game, popups: 1, rewards: 3);
    }

    public static TheoryData<string, int, int, double, bool> Sleeps
    {
        get
        {
            var cases = new TheoryData<string, int, int, double, bool>();
            (string, int, int)[] ends = [("2026-01-04T04:00Z", 1, 3), ("2026-01-05T04:00Z", 1, 0), ("2026-01-12T16:00Z", 0, 1)];
            // Three ends, two lengths and two places make 12 cases.
            foreach (var (end, popups, rewards) in ends)
                foreach (double seconds in (double[])[5, 11])
                    foreach (bool isInMatch in (bool[])[false, true]) cases.Add(end, popups, rewards, seconds, isInMatch);
            return cases;
        }
    }

    /// <summary>Eleven seconds before that, a top player with badges is at home.</summary>
    HeadlessGame EnterBefore(string end)
    {
        var game = SignedIn.EnterMenu(folder);
        game.Players().Rate(game.Self(), 4101);
        game.Server!.Get<Seasons>().CountMatch(game.Self());
        // Goes to a minute before the end, since the restart and its windows take time of their
        // own. They are cleared away here so that AssertTold counts only what the end brings, and
        // the last Run leaves eleven seconds.
        game.MoveCalendar(DateTimeOffset.Parse(end).AddMinutes(-1) - game.GetUtcNow());
        game.OnServer<Rewards>(rewards => rewards.Grant(game.Self(), new ItemData(CurrencyTypeEnum.PvpShop, 7)));
        game.Restart();
        game.TakeAllRewards();
        if (game.Has("OfferPopupView")) game.Click("OfferPopupView/closeButton");
        game.Run((DateTimeOffset.Parse(end) - game.GetUtcNow()).TotalSeconds - 11);
        return game;
    }

    static void AssertTold(HeadlessGame game, int popups, int rewards)
    {
        var clicks = new List<string>();
        // Counts the clicks on the confirm buttons, so a window that came twice would show up as a
        // number too high.
        game.BeforeClick += clicks.Add;
        game.TakeAllRewards();
        game.Run(10);
        int Count(string button) => clicks.Count(click => click == button);
        Assert.Equal((popups, rewards), (Count("TopLeagueChangeEventPopupView/confirmButton"), Count("RewardsView/confirmButton")));
        game.AssertMirrorsServer();
    }

    [Fact]
    public void The_uptime_keeps_pace_with_a_stopwatch()
    {
        // Started before the first reading and read after the last, so it bounds the uptime from
        // above; 20 milliseconds are allowed for coarse clocks.
        var outer = Stopwatch.StartNew();
        var before = Uptime.Read();
        Thread.Sleep(40);
        var passed = Uptime.Read() - before;
        Assert.InRange(passed.TotalMilliseconds, 20, outer.Elapsed.TotalMilliseconds + 20);
    }
}
