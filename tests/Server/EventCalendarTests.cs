/*
 * Checks how recurring events begin, end and are settled when the server is stopped, asleep or
 * started with another clock. The tests move a simulated clock with RunUntil, SleepUntil or
 * StayOffUntil and read what a guest has heard. Fair is handed to the server as an additional type
 * and turns the end of a Duel Shop run into a gift, so the push "apply_rewards" shows that an end
 * was settled.
 */
using Halden.Data;
using Halden.InGameEvents;
using Halden.Match.Commands;
using Halden.Pve;
using Halden.Shops.Offers;
using Server.Events;
using Server.Host;
using Server.Players;
using Server.Progression;
using Server.Survival;

namespace Tests;

/// <summary>The Duel Shop runs from Friday 16:00 to Monday 16:00; 2026-01-02 is a Friday.</summary>
public sealed class EventCalendarTests
{
    const long player = 1001;

    /// <summary>Pays a gem whenever the Duel Shop has ended.</summary>
    sealed class Fair
    {
        public Fair(EventCalendar calendar, Rewards rewards)
        {
            var duels = calendar[InGameEventTypeEnum.PvpShop];
            duels.Changed += before =>
            {
                // Only a later end than the one known before pays. Several runs that ended while
                // the server was off therefore give one gem together, and a clock that went back
                // gives none.
                if (duels.Run.LastEnded > before.LastEnded) rewards.GiveAtHome(player, new ItemData(CurrencyTypeEnum.Hard, 1));
            };
            // These two pushes mark the moments around the status push, so that a test can check
            // their order.
            duels.BeforeStatus += client => client.Send("xclient.fair_before", []);
            duels.AfterStatus += client => client.Send("xclient.fair_after", []);
        }

        [AtLogin]
        void Greet(Client client) => client.Send("xclient.fair", []);
    }

    /// <summary>
    /// Each run lasts one hour and begins six hours after the one before. Run 9 begins 54 hours
    /// after the first, on January 3 at 15:00, ends at 16:00 and is followed at 21:00. The end is
    /// exclusive: at 10:00 run 0 is over, but it keeps its number until the next begins.
    /// </summary>
    [Theory]
    [InlineData("2026-01-01T09:59:00Z", 0, true, "10:00", "15:00")]
    [InlineData("2026-01-01T10:00:00Z", 0, false, "10:00", "15:00")]
    [InlineData("2026-01-03T15:00:00Z", 9, true, "16:00", "21:00")]
    public void Events_come_again_and_again(string now, int number, bool isActive, string end, string next)
    {
        var run = new EventRules { firstStart = "2026-01-01T09:00:00Z", runs = 1, every = 6 }.At(DateTimeOffset.Parse(now));
        Assert.Equal((number, isActive, end, next), (run.Number, run.IsActive, $"{run.End:HH:mm}", $"{run.Next:HH:mm}"));
    }

    /// <summary>
    /// The third case skips many runs and still gives one gift. In the fourth the run of January 9
    /// is still going on, in the fifth it has ended, and in the last the clock goes back.
    /// </summary>
    [Theory]
    [InlineData("2026-01-03T12:00Z", "2026-01-05T15:59Z", 0)]
    [InlineData("2026-01-03T12:00Z", "2026-01-05T16:00Z", 1)]
    [InlineData("2026-01-03T12:00Z", "2026-03-07T12:00Z", 1)]
    [InlineData("2026-01-06T12:00Z", "2026-01-10T12:00Z", 0)]
    [InlineData("2026-01-06T12:00Z", "2026-01-13T12:00Z", 1)]
    [InlineData("2026-01-06T12:00Z", "2026-01-03T12:00Z", 0)]
    public void What_ended_while_the_server_was_off_is_settled_once(string off, string on, int gifts)
    {
        using var server = new ServerAlone(off, typeof(Fair));
        server.LogIn(player);
        server.StayOffUntil(on);
        // Starts once more at the same time, with no login between: the end must not be settled
        // again, and the waiting gift must not be lost.
        server.StayOffUntil(on);
        Assert.Equal(gifts, server.LogIn(player).Heard.Count(push => push == "apply_rewards"));
    }

    const string today = "2026-01-03T12:00Z", nextYear = "2027-01-03T12:00Z";

    [Fact]
    public void After_a_start_with_the_clock_a_year_ahead_the_events_go_on_and_nothing_is_had_twice()
    {
        using var server = new ServerAlone(today, typeof(Fair));
        var guest = server.LogIn(player);
        // High enough for the end of a season to lower it, which the last assertion needs.
        server.Get<PlayerStore>().Rate(player, 5001);
        server.Get<Seasons>().CountMatch(player);
        var gift = new PurchaseOfferCommand("daily_gift", "daily");
        Assert.True(guest.Commits(gift));
        server.StayOffUntil(nextYear);
        guest = server.LogIn(player);
        Assert.True(guest.Commits(gift));
        // Read after the start a year ahead, so a season settled there is already in it. It must
        // stay the same when the same season ends again.
        int rating = server.Get<PlayerStore>().Get(player).Rating;
        // Opens an hour after the future start. Kept as it is, this time would be a year away once
        // the clock is back, and the range check below would fail.
        server.Get<RegionStore>().Save(player, new("pond", OpensAt: Unix(nextYear) + 3600));

        server.StayOffUntil(today);
        guest = server.LogIn(player);
        long[] ends =
        [
            .. guest.HeardOf<OnSyncEventsCommand>().Single().serverEvents.Values.Select(running => running.endTimeStamp),
            .. guest.HeardOf<OnSyncOffersCommand>().Single().currentOffers.Values.Select(offer => offer.endtime),
            .. guest.HeardOf<OnSyncPveCommand>().Single().openingRegionsTime.Values,
        ];
        // Keeps the range check from passing on lists that are almost empty.
        Assert.True(ends.Length >= 5);
        Assert.All(ends, end => Assert.InRange(end, Unix(today), Unix("2026-02-01T12:00Z")));
        Assert.False(guest.Commits(gift));
        server.Get<Seasons>().CountMatch(player);

        // The day ends, and with it the season, which was settled before; the next one counts again.
        server.RunUntil("2026-01-04T12:00Z");
        Assert.True(guest.Commits(gift));
        Assert.Equal(rating, server.Get<PlayerStore>().Get(player).Rating);
        server.RunUntil("2026-02-01T12:00Z");
        Assert.True(server.Get<PlayerStore>().Get(player).Rating < rating);
    }

    [Fact]
    public void A_game_that_is_there_keeps_its_events_when_the_clock_goes_back()
    {
        using var server = new ServerAlone(today);
        server.StayOffUntil("2026-02-03T12:00Z");
        var guest = server.LogIn(player);
        // Drops what came at login, so only pushes after the clock went back are judged.
        guest.Forget();
        server.SleepUntil("2026-01-03T13:00Z");
        server.Connect(1002); // The calendar looks at the time.
        server.SleepUntil("2026-01-03T13:00:01Z");
        Assert.DoesNotContain("event_change_status", guest.Heard);
    }

    static long Unix(string time) => DateTimeOffset.Parse(time).ToUnixTimeSeconds();

    [Theory]
    [InlineData("at home")]
    [InlineData("in a match")]
    [InlineData("asleep")]
    public void A_player_hears_of_an_end_at_once_and_gets_its_gifts_at_home(string place)
    {
        using var server = new ServerAlone("2026-01-05T15:00Z", typeof(Fair));
        var guest = server.LogIn(player);
        // Connected but not logged in, so it must hear nothing of the event.
        var arriving = server.Connect(1002);
        if (place == "in a match") guest.Ask(new StartPracticeCommand { usedDeck = "0" });
        guest.Forget();
        if (place == "asleep")
        {
            server.SleepUntil("2026-01-05T16:00Z");
            Assert.Empty(guest.Heard); // The game may be about to begin anew.
        }
        // A server that was asleep may take up to four seconds after the end to tell it; otherwise
        // the push is due at the very moment.
        server.RunUntil(place == "asleep" ? "2026-01-05T16:00:04Z" : "2026-01-05T16:00Z");
        string[] told = [.. guest.Heard.Where(push => push is "fair_before" or "event_change_status" or "fair_after")];
        Assert.Equal(["fair_before", "event_change_status", "fair_after"], told);
        // The gift comes after the status pushes, and during a match it is held back.
        Assert.Equal(place != "in a match", guest.Heard[^1] == "apply_rewards");
        Assert.Empty(arriving.Heard);

        guest.Ask(new ForceSyncOffersCommand());
        // Asking drops what was heard before, so this sees only gifts that had waited for this
        // request. A guest at home already had its gift and must not get it again.
        Assert.Equal(place == "in a match", guest.Heard.Contains("apply_rewards"));
    }
}
