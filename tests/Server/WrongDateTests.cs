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
    const long player = 1001, champion = 1002;
    const string film = "shop_film";
    static readonly PurchaseOfferCommand gift = new("daily_gift", "daily");

    /// <summary>On this Monday the Duel Shop and a season run. The season before has ended yesterday.</summary>
    static readonly DateTimeOffset today = DateTimeOffset.Parse("2026-01-05T12:00Z");

    readonly ServerAlone server = new($"{today.AddDays(-2):o}");

    /// <summary>The player has reached the top since the last season, and has begun or used all that ends at a date.</summary>
    public WrongDateTests()
    {
        server.LogIn(champion);
        server.Get<PlayerStore>().Rate(champion, 5001);
        Enter(today);
        server.Get<Turns>().Run(() =>
        {
            server.Get<PlayerStore>().Rate(player, 5001);
            var record = server.Get<PlayerStore>().Get(player);
            record.Level = 4;
            server.Get<PlayerStore>().Save(record);
            server.Get<Seasons>().CountMatch(player);
            server.Get<Rewards>().Grant(player, new ItemData(CurrencyTypeEnum.PvpShop, 48), new ItemData(RewardTypeEnum.PvpShopExp, 40));
            SaveMatch();
        });
        var guest = server.LogIn(player);
        Assert.True(guest.Commits(gift));
        Assert.True(guest.Commits(new PvpShopPurchaseCommand(2, 2, PvpShopPurchaseCommand.SoftKey)));
    }

    public void Dispose() => server.Dispose();

    /// <param name="days">By how many the date is behind at each start. An hour lies between two. At 04:00 the game's next day begins.</param>
    [Theory]
    [InlineData(0), InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(19), InlineData(365)]
    [InlineData(0, 0), InlineData(4, 2), InlineData(19, 19), InlineData(365, 100, 30)]
    [InlineData(56 * 365), InlineData(56 * 365, 56 * 365), InlineData(-100 * 365)]
    public void After_a_date_that_lies_behind_all_is_as_it_was(params int[] days)
    {
        string before = Describe(server.LogIn(player));
        for (int hour = 0; hour < days.Length; hour++) Enter(today.AddDays(-days[hour]).AddHours(hour - 8.5));
        var guest = Enter(today.AddHours(days.Length));
        Assert.Equal(before, Describe(guest));
        Assert.False(guest.Commits(gift));
    }

    /// <summary>After the shorter time the last date was right, too.</summary>
    [Theory, InlineData(180), InlineData(190), InlineData(400)]
    public void Who_has_been_away_for_long_lives_in_the_present(int days)
    {
        var back = today.AddDays(days);
        Assert.True(Enter(back).Commits(gift));
        server.Get<Turns>().Run(SaveMatch);
        var guest = Enter(back.AddHours(23));
        Assert.Equal(3600, TimesLeft(guest)[0]);
        Assert.True(guest.Commits(gift));
        int rating = server.Get<PlayerStore>().Get(champion).Rating;
        Enter(back.AddDays(-30));
        Enter(back.AddDays(1));
        Assert.Equal(rating, server.Get<PlayerStore>().Get(champion).Rating);
    }

    /// <param name="passed">Seconds by which the date that is right again is later than the server's time at that start.</param>
    [Theory, InlineData("1970-01-01T03:30Z", 3600), InlineData("2026-02-10T12:00Z", 0)]
    public void What_begins_while_the_date_is_wrong_lasts_as_long_as_ever(string date, int passed)
    {
        server.StayOffUntil(date);
        server.Get<Turns>().Run(() =>
        {
            server.Get<SavedMatchStore>().Delete(player);
            SaveMatch();
            server.Get<Database>().Execute("delete from special_offers");
        });
        long[] lifetimes = TimesLeft(server.LogIn(player));
        server.RunUntil($"{today.AddHours(1):o}"); // The network has told the time.
        Assert.Equal(lifetimes.Select(left => left - passed), TimesLeft(server.LogIn(player)));
    }

    [Fact]
    public void At_a_date_that_can_not_be_right_time_goes_on_from_the_last_event()
    {
        foreach (string date in (string[])["1970-01-01", "2024-12-31", "2100-01-01"])
        {
            Assert.Equal(today, SetClock($"{date}T10:00Z", isOff: true));
            Assert.Equal(today.AddHours(2), SetClock($"{date}T12:00Z"));
        }
        Assert.Equal(today.AddDays(1), SetClock($"{today.AddDays(1):o}"));
    }

    /// <summary>The Duel Shop ends today.</summary>
    /// <param name="days">By how many the clock is ahead at each start. An hour lies between two.</param>
    [Theory]
    [InlineData(1), InlineData(3), InlineData(3, 3), InlineData(30), InlineData(30, 30), InlineData(100)]
    [InlineData(30, 10), InlineData(10, 30), InlineData(30, 0, 30), InlineData(400), InlineData(20 * 365)]
    public void After_a_date_that_lies_ahead_all_is_as_it_was_and_the_badges_are_paid_once(params int[] days)
    {
        server.Get<Database>().Execute("delete from season_players"); // The player would keep the prize.
        string before = Describe(server.LogIn(player));
        long coins = server.Get<WalletStore>().Count(player, CurrencyTypeEnum.Soft);
        long badges = server.Get<WalletStore>().Count(player, CurrencyTypeEnum.PvpShop);
        for (int hour = 0; hour < days.Length; hour++) Enter(today.AddDays(days[hour]).AddHours(hour));
        Assert.Equal(before, Describe(Enter(today.AddHours(days.Length))));

        Enter(today.AddDays(3));
        Assert.Equal(coins + badges * Balance.Of("duel_shop.coins_for_a_badge_left"), server.Get<WalletStore>().Count(player, CurrencyTypeEnum.Soft));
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
    DateTimeOffset SetClock(string time, bool isOff = false)
    {
        if (isOff) server.StayOffUntil(time);
        else server.SleepUntil(time);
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
        var ratings = new[] { player, champion }.Select(id => $"{server.Get<PlayerStore>().Get(id).Rating}");
        return string.Join('\n', [.. told.Select(command => $"{server.Get<DataParser>().SerializeNested(command)}"), .. wallet, .. ratings]);
    }
}
