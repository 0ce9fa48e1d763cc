using Halden.Cards.Rewards;
using Halden.Data;
using Halden.InGameEvents;
using Halden.Pve;
using Halden.Shops.Offers;
using Halden.Shops.PvpShop;
using Quillfen.Stratum.Data;
using Server.Events;
using Server.Films;
using Server.Host;
using Server.Players;
using Server.Progression;
using Server.Shops;
using Server.Survival;

namespace Tests;

/// <summary>The computer's clock is wrong for a while.</summary>
public sealed class WrongDateTests : IDisposable
{
    const long player = 1001;
    const string film = "shop_film";
    static readonly PurchaseOfferCommand gift = new("daily_gift", "daily");

    /// <summary>On this Saturday the Duel Shop and a season run.</summary>
    static readonly DateTimeOffset today = DateTimeOffset.Parse("2026-01-10T12:00Z");

    readonly ServerAlone server = new($"{today:o}");

    /// <summary>The player has begun or used all that ends at a date.</summary>
    public WrongDateTests()
    {
        server.LogIn(player);
        server.Get<Turns>().Run(() =>
        {
            server.Get<PlayerStore>().Rate(player, 5001);
            var record = server.Get<PlayerStore>().Get(player);
            record.Level = 4;
            server.Get<PlayerStore>().Save(record);
            server.Get<Seasons>().CountMatch(player);
            for (int win = 0; win < 4; win++) server.Get<Rewards>().Grant(player, server.Get<PvpShop>().EarningsOf(player, score: 1));
            SaveMatch();
        });
        var guest = server.LogIn(player);
        Assert.True(guest.Commits(gift));
        Assert.True(guest.Commits(new PvpShopPurchaseCommand(2, 2, PvpShopPurchaseCommand.SoftKey)));
    }

    public void Dispose() => server.Dispose();

    public static TheoryData<string, int> WrongDates
    {
        get
        {
            var cases = new TheoryData<string, int>();
            string[] dates = ["1970-01-01T03:30Z", "2025-12-22T03:30Z", "2026-01-09T03:30Z", "2026-01-10T00:00Z", "2027-01-10T03:30Z"];
            foreach (string date in dates)
                foreach (int starts in (int[])[1, 2]) cases.Add(date, starts);
            return cases;
        }
    }

    /// <param name="starts">An hour lies between two. At 04:00 the game's next day begins.</param>
    [Theory, MemberData(nameof(WrongDates))]
    public void After_a_wrong_date_all_is_as_it_was(string wrong, int starts)
    {
        string before = Describe(server.LogIn(player));
        for (int hour = 0; hour < starts; hour++)
        {
            server.StayOffUntil($"{DateTimeOffset.Parse(wrong).AddHours(hour):o}");
            Assert.False(server.LogIn(player).Commits(gift));
        }
        server.StayOffUntil($"{today.AddHours(starts):o}");
        var guest = server.LogIn(player);
        Assert.Equal(before, Describe(guest));
        Assert.False(guest.Commits(gift));
    }

    [Fact]
    public void What_begins_while_the_date_is_wrong_lasts_as_long_as_ever()
    {
        server.StayOffUntil("1970-01-01T03:30Z");
        server.Get<Turns>().Run(() =>
        {
            server.Get<SavedMatchStore>().Delete(player);
            SaveMatch();
            server.Get<Database>().Execute("delete from special_offers");
        });
        long[] lifetimes = TimesLeft(server.LogIn(player));
        server.RunUntil($"{today.AddHours(1):o}"); // The network has told the time.
        Assert.Equal(lifetimes.Select(left => left - 3600), TimesLeft(server.LogIn(player)));
    }

    [Fact]
    public void A_wrong_date_at_the_first_start_after_an_update_does_no_harm()
    {
        string before = Describe(server.LogIn(player));
        server.Get<Database>().Execute("drop table clock; drop table clock_leaps; delete from steps where feature = 'clock'");
        server.StayOffUntil("1970-01-01T03:30Z");
        server.StayOffUntil($"{today.AddHours(1):o}");
        Assert.Equal(before, Describe(server.LogIn(player)));
    }

    /// <summary>As on a computer whose two systems disagree about the time zone, until the network has told the time.</summary>
    /// <param name="daysAhead">Of one start before that.</param>
    [Theory, InlineData(0), InlineData(30)]
    public void A_clock_that_leaps_at_each_start_does_not_carry_the_servers_time_away(int daysAhead)
    {
        SetClock(today.AddDays(daysAhead));
        for (int day = 1; day <= 60; day++)
        {
            SetClock(today.AddDays(day).AddHours(day % 2 == 0 ? 12 : -12));
            SetClock(today.AddDays(day));
        }
        Assert.InRange(SetClock(today.AddDays(61)), today.AddDays(61), today.AddDays(62));
    }

    [Fact]
    public void A_clock_that_is_put_right_by_seconds_is_followed()
    {
        foreach (int seconds in (int[])[-2, -12 * 3600]) SetClock(today.AddSeconds(seconds));
        Assert.Equal(today.AddSeconds(-5), SetClock(today.AddSeconds(-5)));
    }

    /// <summary>Such a date is believed at first: the player may have been away for so long. The Duel Shop ends in two days.</summary>
    /// <param name="days">By how many the clock is ahead at each start. An hour lies between two.</param>
    [Theory]
    [InlineData(1), InlineData(3), InlineData(3, 3), InlineData(30), InlineData(30, 30), InlineData(100)]
    [InlineData(30, 10), InlineData(10, 30), InlineData(30, 0, 30)]
    public void After_a_date_that_lies_ahead_all_is_as_it_was_and_the_badges_are_paid_once(params int[] days)
    {
        server.Get<Database>().Execute("delete from season_players"); // The player would keep the prize.
        string before = Describe(server.LogIn(player));
        long coins = server.Get<WalletStore>().Count(player, CurrencyTypeEnum.Soft);
        for (int hour = 0; hour < days.Length; hour++) Enter(today.AddDays(days[hour]).AddHours(hour));
        Assert.Equal(before, Describe(Enter(today.AddHours(days.Length))));

        Enter(today.AddDays(3));
        Assert.Equal(coins + 24 * 3, server.Get<WalletStore>().Count(player, CurrencyTypeEnum.Soft));
    }

    [Fact]
    public void A_clock_that_was_ahead_once_is_not_believed_later_when_it_shows_a_past_hour()
    {
        Enter(today.AddDays(30));
        Enter(today.AddHours(1));
        for (int hour = 2; hour <= 6; hour++) SetClock(today.AddHours(hour));
        server.StayOffUntil($"{today.AddHours(2):o}");
        Assert.Equal(today.AddHours(6), server.Get<TimeProvider>().GetUtcNow());
    }

    [Fact]
    public void The_gift_and_the_films_of_a_day_that_came_too_early_are_had_once()
    {
        WatchFilm();
        (int Day, bool IsNew)[] starts = [(30, true), (0, false), (1, true), (2, true), (30, false), (31, true)];
        foreach (var (day, isNew) in starts)
        {
            Assert.Equal(isNew, Enter(today.AddDays(day).AddHours(1)).Commits(gift));
            Assert.Equal(isNew ? 0 : 1, server.Get<FilmRequests>().CountToday(player, film));
            if (isNew) WatchFilm();
        }

        void WatchFilm() => server.Get<FilmStore>().Add(player, server.Get<GameDays>().Today, film);
    }

    ServerAlone.Guest Enter(DateTimeOffset time)
    {
        server.StayOffUntil($"{time:o}");
        return server.LogIn(player);
    }

    /// <summary>Gives the server's time after that.</summary>
    DateTimeOffset SetClock(DateTimeOffset time)
    {
        server.SleepUntil($"{time:o}");
        return server.Get<TimeProvider>().GetUtcNow();
    }

    /// <summary>Of the saved match and the special offers.</summary>
    long[] TimesLeft(ServerAlone.Guest guest)
    {
        long now = server.Get<TimeProvider>().GetUtcNow().ToUnixTimeSeconds();
        var offers = guest.HeardOf<OnSyncOffersCommand>().Single().currentOffers.Values;
        return [guest.HeardOf<OnSyncPveCommand>().Single().notFinishedMatch!.endTime - now, .. offers.Select(offer => offer.endtime - now)];
    }

    void SaveMatch()
    {
        var saves = server.Get<SavedMatchStore>();
        saves.Save(new(player, "key", "lawn", "deck", saves.Digest, new(null!, 0, [], 1, []))
        {
            EndTime = server.Get<TimeProvider>().GetUtcNow().AddDays(1).ToUnixTimeSeconds(),
        });
    }

    /// <summary>What the player is told at a login of all that a date can end.</summary>
    string Describe(ServerAlone.Guest guest)
    {
        IData[] told =
        [
            .. guest.HeardOf<OnSyncEventsCommand>(), .. guest.HeardOf<OnSyncPveCommand>(), .. guest.HeardOf<OnSyncOffersCommand>(),
            .. guest.HeardOf<OnSyncPvpShopCommand>(), .. guest.HeardOf<OnSyncDailyCommand>(),
        ];
        var wallet = Enum.GetValues<CurrencyTypeEnum>().Select(currency => $"{currency} {server.Get<WalletStore>().Count(player, currency)}");
        int rating = server.Get<PlayerStore>().Get(player).Rating;
        return string.Join('\n', [.. told.Select(command => $"{server.Get<DataParser>().SerializeNested(command)}"), .. wallet, $"{rating}"]);
    }
}
