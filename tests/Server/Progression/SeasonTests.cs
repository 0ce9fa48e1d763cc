/*
 * Checks how a season's end cuts ratings, pays prizes and announces leagues, above all when the
 * server was off or its clock jumped. Enter prepares a player whose earlier messages are
 * forgotten; StayOffUntil then restarts the server at another date, while RunUntil keeps it
 * running up to one. What a login or a request brings afterwards is read by Prizes, News and
 * LastBest. The order of restarts is the substance of these tests, since each one may settle a
 * season, take a cut back or make it again.
 */
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Match.Commands;
using Halden.Progression.Leagues;
using Halden.Shops.Offers;
using Server.Host;
using Server.Players;
using Server.Progression;

namespace Tests;

public sealed class SeasonTests
{
    /// <summary>
    /// A day lies between end and start. In this pause there is no clockmaker league, so its
    /// players count as comet.
    /// </summary>
    const string running = "2026-01-01T12:00Z", end = "2026-01-04T04:00Z", start = "2026-01-05T04:00Z", muchLater = "2026-06-01T12:00Z";
    /// <summary>
    /// Read from the balance data, so that a changed prize does not break the tests.
    /// </summary>
    static readonly int bestPrize = Balance.Of("top_season.rewards[0].rewards[1]");

    /// <summary>The player has been here with this rating, and has got all that it brings.</summary>
    static ServerAlone.Guest Enter(ServerAlone server, long id, int rating, bool plays = true)
    {
        server.LogIn(id);
        // The rating is stored after the first login, so the second one brings the gifts that
        // belong to it. Forget then drops them, and the tests hear just what the season itself
        // causes.
        server.Get<PlayerStore>().Rate(id, rating);
        // Marks the player as having taken part. Without it he gets no prize, however high his
        // rating.
        if (plays) server.Get<Seasons>().CountMatch(id);
        var guest = server.LogIn(id);
        guest.Forget();
        return guest;
    }

    /// <summary>The gems of the season prizes that the player has heard of. They are the last item of each prize.</summary>
    static int[] Prizes(ServerAlone.Guest guest) =>
    [
        .. from gift in guest.HeardOf<OnApplyRewardCommand>()
           let last = gift.items[^1]
           where last.currencyItem == CurrencyTypeEnum.Hard
           select last.count,
    ];

    static long[] LastBest(ServerAlone.Guest guest)
    {
        var season = guest.HeardOf<OnSyncEventsCommand>().Single().serverEvents["top_league"];
        return [.. ((ServerEventData.TopLeaguePayload)season.payload!).users.Select(id => id.Value)];
    }

    static string[] News(ServerAlone.Guest guest) =>
        [.. guest.HeardOf<OnLeagueChangedCommand>().Select(change => $"{change.oldLeagueId} > {change.newLeagueId}")];

    [Theory]
    [InlineData(end, "comet", "clockmaker > comet")]
    [InlineData(start, "clockmaker", "moonstone > clockmaker")]
    [InlineData(muchLater, "clockmaker", "moonstone > clockmaker")]
    public void A_season_that_ended_while_the_server_was_off_is_settled_once(string back, string league, string news)
    {
        using var server = new ServerAlone(running);
        Enter(server, 1, 5001);
        server.StayOffUntil(back);

        var guest = server.LogIn(1);
        var profile = guest.HeardOf<OnSyncUserCommand>().Single().data;
        // The part above 3300 is halved and rounded down: 5001 is 1701 above, which leaves 850 and
        // gives 4150. The best rating is not cut.
        Assert.Equal((4150, 4150, 5001, league), (profile.rating, profile.fallproofRating, profile.maxRating, profile.leagueId));
        Assert.Equal([bestPrize], Prizes(guest));
        Assert.Equal([news], News(guest));

        // A restart at the same date must find the season settled: no second cut, prize or
        // message.
        server.StayOffUntil(back);
        guest = server.LogIn(1);
        Assert.Equal(4150, guest.HeardOf<OnSyncUserCommand>().Single().data.rating);
        Assert.Empty(Prizes(guest));
        Assert.Empty(News(guest));
    }

    [Fact]
    public void A_start_with_the_clock_in_the_past_takes_nobody_out_of_the_season()
    {
        using var server = new ServerAlone(running);
        Enter(server, 1, 5001);
        // A start long before the season must not make the server forget who took part. The rating
        // is still whole afterwards, and the prize comes at the real end.
        server.StayOffUntil("1970-01-01T12:00Z");
        server.StayOffUntil(running);
        Assert.Equal(5001, server.Get<PlayerStore>().Get(1).Rating);
        server.StayOffUntil(end);
        Assert.Equal([bestPrize], Prizes(server.LogIn(1)));
    }

    [Fact]
    public void A_season_that_was_settled_since_the_clock_was_ahead_goes_on_and_pays_nobody_twice()
    {
        using var server = new ServerAlone(running);
        Enter(server, 1, 5001);
        Enter(server, 2, 4001, plays: false);
        server.StayOffUntil(muchLater);
        Assert.Equal([bestPrize], Prizes(server.LogIn(1)));

        server.StayOffUntil("2026-01-02T12:00Z");
        var guest = server.LogIn(1);
        var profile = guest.HeardOf<OnSyncUserCommand>().Single().data;
        // Back before the end, the cut is undone and the rating is 5001 again. The prize already
        // paid is remembered, though.
        Assert.Equal((5001, 0), (profile.rating, profile.fallproofRating));
        Assert.Empty(News(guest));
        // Player 2 joins in just now, after the season had been settled once without him.
        server.Get<Seasons>().CountMatch(2);

        server.StayOffUntil(end);
        guest = server.LogIn(1);
        Assert.Equal(4150, guest.HeardOf<OnSyncUserCommand>().Single().data.rating);
        Assert.Equal(["clockmaker > comet"], News(guest));
        // The cut and the news come again for player 1, but not the prize. Player 2 is paid for
        // the first time, and both stand among the best.
        Assert.Empty(Prizes(guest));
        Assert.Equal([bestPrize], Prizes(server.LogIn(2)));
        Assert.Equal([1, 2], LastBest(server.LogIn(2)));
    }

    /// <summary>At the second start the clock shows a date before the season's end, on which nobody was here.</summary>
    [Fact]
    public void What_was_won_after_a_season_is_not_cut_when_the_clock_goes_back_for_a_start()
    {
        using var server = new ServerAlone(running);
        Enter(server, 1, 5001);
        server.StayOffUntil(start);
        // He won 150 after the cut, so he stands at 4300.
        server.Get<PlayerStore>().Rate(1, 4150 + 150, best: 5001);

        (string Time, int Rating)[] starts = [("2026-01-03T12:00Z", 5001), ("2026-01-06T12:00Z", 4150 + 150)];
        foreach (var (time, rating) in starts)
        {
            server.StayOffUntil(time);
            // Before the end he has his uncut 5001; after it the cut returns with the 150 on top.
            // Cutting afresh would lose what he won since.
            Assert.Equal(rating, server.Get<PlayerStore>().Get(1).Rating);
        }

        // He has lost it all again before the end comes back.
        server.StayOffUntil("2026-01-03T13:00Z");
        server.Get<PlayerStore>().Rate(1, 3350);
        server.StayOffUntil("2026-01-06T12:00Z");
        // The rating he fell to stays as it is. Another cut would make it 3325, and putting back
        // the earlier result would lift him to 4300.
        Assert.Equal(3350, server.Get<PlayerStore>().Get(1).Rating);
    }

    /// <summary>The player took part in three seasons and has reached the top, at the latest since then.</summary>
    [Theory, InlineData(3000, 30, false), InlineData(4000, 30, true), InlineData(4000, 60, true), InlineData(4000, 365, true)]
    public void A_date_in_the_past_brings_no_prize_of_an_old_season_and_no_better_best_rating(int lastRating, int daysBack, bool plays)
    {
        using var server = new ServerAlone(running);
        var now = DateTimeOffset.Parse(running);
        // Each round plays one season and moves on by 28 days, so the next start settles it and
        // begins another.
        foreach (int rating in (int[])[2000, 4000, lastRating])
        {
            Enter(server, 1, rating);
            now = now.AddDays(28);
            server.StayOffUntil($"{now:o}");
        }
        server.LogIn(1);
        server.Get<PlayerStore>().Rate(1, 4000);
        server.StayOffUntil($"{now.AddDays(-daysBack):o}");
        // His rating now belongs to the present, so going back 30, 60 or 365 days must not replace
        // it with one from before an old cut.
        Assert.Equal(4000, server.Get<PlayerStore>().Get(1).Rating);
        // A match counted at the wrong date falls into a season that is over, and must earn
        // nothing when the clock is right again.
        if (plays) server.Get<Seasons>().CountMatch(1);
        server.StayOffUntil($"{now:o}");
        Assert.Empty(Prizes(server.LogIn(1)));
        Assert.Equal((4000, 4000), (server.Get<PlayerStore>().Get(1).Rating, server.Get<PlayerStore>().Get(1).MaxRating));
    }

    [Fact]
    public void A_season_that_ends_while_the_date_lies_far_behind_pays_its_prize()
    {
        using var server = new ServerAlone(running);
        Enter(server, 1, 5001);
        server.StayOffUntil(start);
        Assert.Equal([bestPrize], Prizes(server.LogIn(1)));
        // Counts for the second season. It must survive the start in 2025 and bring a prize in
        // February, apart from the one already paid above.
        server.Get<Seasons>().CountMatch(1);
        server.StayOffUntil("2025-06-01T12:00Z");
        server.StayOffUntil("2026-02-03T12:00Z");
        Assert.Equal([bestPrize], Prizes(server.LogIn(1)));
    }

    /// <summary>At its last start the clock was behind. Since the season's end the player had won 150.</summary>
    [Fact]
    public void A_cut_that_an_older_version_gave_back_is_made_again_by_as_much()
    {
        using var server = new ServerAlone(running);
        Enter(server, 1, 5001 + 150);
        // Puts the database into the form with won_since in the cuts, and sets the feature's step
        // count so that the next start has to convert it.
        server.Get<Database>().Execute("""
            drop table seasons_settled;
            drop table season_cuts;
            create table season_cuts (season integer, player integer, rating integer, fallproof integer, won_since integer);
            insert into season_cuts values (?1, 1, 5001, 4000, 150);
            update steps set done = 7 where feature = 'seasons'
            """, server.Get<Leagues>().Season.Run.Number);
        server.StayOffUntil(end);
        // The stored 5001 is cut to 4150 and the 150 won since are added whole, which gives 4300.
        // Cutting the full 5151 would give 4225.
        Assert.Equal(4150 + 150, server.Get<PlayerStore>().Get(1).Rating);
    }

    [Fact]
    public void Prizes_go_by_place_then_by_league_and_only_to_those_who_played()
    {
        using var server = new ServerAlone(running);
        // The highest rating of all, but without a match: it must take no place away from the
        // others.
        Enter(server, 100, 6000, plays: false);
        // Ratings fall from 4999 to 4979, so each of these players has his place as his id.
        for (int place = 1; place <= 21; place++) Enter(server, place, 5000 - place);
        Enter(server, 22, 3300);
        Enter(server, 23, 3299);
        server.StayOffUntil(end);

        long[] ids = [100, 3, 4, 20, 21, 22, 23];
        // The ids sit on both sides of each border: places 1 to 3 get 80, up to 20 they get 50.
        // From there the league decides: 30 for 21 in clockmaker, 20 for 22 with 3300 in comet,
        // and nothing for 23, one point below.
        Assert.Equal([0, 80, 50, 50, 30, 20, 0], ids.Select(id => Prizes(server.LogIn(id)).Sum()));
        // The cut does not ask who played: 6000 becomes 4650. At 3300 there is nothing above the
        // line to halve.
        Assert.Equal([4650, 3300, 3299], new long[] { 100, 22, 23 }.Select(id => server.Get<PlayerStore>().Get(id).Rating));
        Assert.Equal([1, 2, 3], LastBest(server.LogIn(23)));

        // Nobody plays in the next one.
        server.StayOffUntil(muchLater);
        Assert.Empty(Prizes(server.LogIn(3)));
        Assert.Empty(LastBest(server.LogIn(23)));
    }

    [Fact]
    public void A_player_in_a_match_hears_of_the_end_at_home()
    {
        using var server = new ServerAlone(running);
        var guest = Enter(server, 1001, 3500);
        // Puts him into a match, and Forget drops the answers to that, so the silence below
        // concerns the season's end alone.
        guest.Ask(new StartPracticeCommand { usedDeck = "0" });
        guest.Forget();
        server.RunUntil(end);
        Assert.Empty(Prizes(guest));
        Assert.Empty(News(guest));
        Assert.Empty(guest.HeardOf<OnSyncUserCommand>());

        // This request comes from the home screen, and with it he hears what was held back.
        guest.Ask(new ForceSyncOffersCommand());
        Assert.Equal([bestPrize], Prizes(guest));
        // From 3500 he falls to 3400 and stays in comet. At the top the season's end is news even
        // without a change of league.
        Assert.Equal(["comet > comet"], News(guest));
    }

    [Fact]
    public void Below_the_top_only_a_new_league_is_news()
    {
        using var server = new ServerAlone(running);
        var guest = Enter(server, 1, 90);
        server.RunUntil(end);
        // With 90 he is in paper, where the season's end changes nothing for him.
        Assert.Empty(News(guest));

        server.Get<PlayerStore>().Rate(1, 120);
        guest.Ask(new ForceSyncOffersCommand());
        // Cork begins at 100, so 120 takes him there. The second request shows that he is told
        // once.
        Assert.Equal(["paper > cork"], News(guest));
        guest.Ask(new ForceSyncOffersCommand());
        Assert.Empty(News(guest));
    }
}
