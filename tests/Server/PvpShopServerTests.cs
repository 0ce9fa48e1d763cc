/*
 * Puts one player before the duel shop of a running server: buying goods with badges or gems,
 * earning one with a film, and what becomes of badges when a run ends or the clock goes back. The
 * constructor signs him in with 48 badges and 40 exp, and each test starts from there. Tests move
 * the clock through ServerAlone, send commands through a guest and check pushes and stores. After
 * StayOffUntil a new guest is needed, since the old one still talks to the server that was shut
 * down.
 */
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Services.Ads;
using Halden.Shops.PvpShop;
using Server.Host;
using Server.Players;
using Server.Shops;

namespace Tests;

public sealed class PvpShopServerTests : IDisposable
{
    static readonly PlayerId id = new(1);
    /// <summary>
    /// The run that holds this date is still on at 2026-01-05T15:00 and over a second after 16:00
    /// that day, so the tests can step across its end.
    /// </summary>
    readonly ServerAlone server = new("2026-01-03T00:00:00Z");
    readonly ServerAlone.Guest guest;

    /// <summary>Four wins, which open the second level.</summary>
    public PvpShopServerTests()
    {
        guest = server.LogIn(id.Value);
        server.Get<Turns>().Run(() =>
        {
            server.Get<PlayerStore>().Rate(id, 250);
            server.Get<Rewards>().Grant(id, new ItemData(CurrencyTypeEnum.PvpShop, 48), new ItemData(RewardTypeEnum.PvpShopExp, 40));
        });
    }

    long Badges => server.Get<WalletStore>().Count(id, CurrencyTypeEnum.PvpShop);

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Levels count from 1 and slots from 0, so (2, 0) is levels[1].rewardItems[0] in the sync. The
    /// 40 exp reach level 2 but not level 3; level 0 and slot 9 lie outside the shop, and slot 3 of
    /// level 1 is paid by a film, not by badges.
    /// </summary>
    [Theory]
    [InlineData(2, 0, "price_soft", true)]
    [InlineData(2, 0, "price_hard", true)]
    [InlineData(1, 0, "price_hard", false)]
    [InlineData(1, 0, "gratis", false)]
    [InlineData(1, 3, "price_soft", false)]
    [InlineData(3, 1, "price_soft", false)]
    [InlineData(0, 0, "price_soft", false)]
    [InlineData(1, 9, "price_soft", false)]
    public void Only_a_reached_good_is_sold_and_only_for_a_price_of_its_own(int level, int slot, string key, bool isSold) =>
        Assert.Equal(isSold, guest.Commits(new PvpShopPurchaseCommand(level, slot, key)));

    [Fact]
    public void A_step_is_sold_once()
    {
        var gems = new PvpShopPurchaseCommand(2, 2, "price_soft");
        Assert.True(guest.Commits(gems));
        Assert.False(guest.Commits(gems));
        // The price is taken once: the refused second try costs nothing.
        Assert.Equal(48 - Balance.Of("duel_shop.levels[1][2].badges[0]"), Badges);
    }

    /// <param name="copies">So many are missing for the last level of one common card, and none for any other.</param>
    [Theory, InlineData(60, "archer", 20), InlineData(59, "soft", 100)]
    public void A_good_is_copies_when_a_card_needs_them_at_each_step_of_its_price_else_coins(int copies, string reward, int count)
    {
        var cards = server.Get<CardStore>();
        foreach (var card in cards.All(id)) cards.Save(id, card with { Level = 10 });
        // Level 10 takes 400 copies, so 340 leaves 60 missing, which is three lots of 20, while
        // 341 leaves 59 and the good falls back to 100 coins. The other cards are at level 10 and
        // need none.
        cards.Save(id, cards.Get(id, "archer") with { Level = 9, Exp = 400 - copies });
        server.Get<Database>().Execute("delete from pvp_shop_goods"); // The goods are drawn once in a run.
        var guest = server.LogIn(id.Value);
        var goods = guest.HeardOf<OnSyncPvpShopCommand>().Single().levels!.Select(level => level.rewardItems[0]).ToArray();
        Assert.Equal((reward, count), (goods[0].oneReward.Single().item, goods[0].oneReward.Single().count));
        // Eight rare copies. Gems never buy coins.
        Assert.Equal(("soft", 160, null), (goods[1].oneReward.Single().item, goods[1].oneReward.Single().count, goods[1].hardPrice));
    }

    [Theory, InlineData("price_soft"), InlineData("price_hard")]
    public void A_card_that_needs_fewer_copies_by_now_is_not_sold_and_another_takes_its_place(string price)
    {
        var purchase = new PvpShopPurchaseCommand(2, 0, price);
        // With badges to spare, the refusal below must come from the card and not from an empty
        // wallet.
        server.Get<WalletStore>().Add(id, CurrencyTypeEnum.PvpShop, 40);
        string card = server.LogIn(id.Value).HeardOf<OnSyncPvpShopCommand>().Single().levels![1].rewardItems[0].oneReward.Single().item!;
        Assert.True(guest.Commits(purchase));
        var cards = server.Get<CardStore>();
        // Seven copies are missing now, one fewer than the eight that a step brings.
        cards.Save(id, cards.Get(id, card) with { Level = 9, Exp = 200 - 7 });
        long[] before = Wallet();

        Assert.False(guest.Commits(purchase));
        Assert.Equal(before, Wallet());
        // Commits forgets what was heard before, so this sync was pushed by the refusal itself.
        var good = guest.HeardOf<OnSyncPvpShopCommand>().Single().levels![1].rewardItems[0];
        Assert.NotEqual(card, good.oneReward.Single().item);
        // The step bought before stays counted in whichever currency paid for it, so the new card
        // does not start the price over.
        Assert.Equal(1, good.softPrice!.progressIndex + good.hardPrice!.progressIndex);
        Assert.True(guest.Commits(purchase));
        Assert.Equal($"{good.oneReward.Single()}", $"{guest.HeardOf<OnApplyRewardCommand>().Single().items.Single()}");

        long[] Wallet() => [.. Enum.GetValues<CurrencyTypeEnum>().Select(currency => server.Get<WalletStore>().Count(id, currency))];
    }

    [Fact]
    public void A_film_pays_its_good_once()
    {
        guest.Ask(new AdShownCommand(RequestFilm()));
        Assert.Equal(48 + Balance.Of("duel_shop.levels[0][3].reward"), Badges);
        Assert.Equal(OnAdRequestedCommand.NoFilmLeft, RequestFilm());
    }

    [Fact]
    public void A_film_that_outlasts_the_run_brings_no_badges_into_the_next()
    {
        long film = RequestFilm();
        server.RunUntil("2026-01-05T16:00:01Z");
        guest.Ask(new AdShownCommand(film));
        // Zero also means that the 48 badges of the ended run have left the wallet.
        Assert.Equal(0, Badges);
    }

    [Fact]
    public void After_the_end_nothing_is_sold_and_a_match_brings_no_badges()
    {
        server.RunUntil("2026-01-05T16:00:01Z");
        Assert.False(guest.Commits(new PvpShopPurchaseCommand(1, 0, "price_soft")));
        Assert.Empty(server.Get<PvpShop>().EarningsOf(id, score: 1));
    }

    [Fact]
    public void Badges_become_coins_once_also_when_the_server_was_off_and_the_next_run_begins_anew()
    {
        server.StayOffUntil("2026-01-17T00:00:00Z");
        var back = server.LogIn(id.Value);
        // A badge that is left over is worth three coins: 48 become 144.
        Assert.Single(GiftsOf(back), item => item is { currencyItem: CurrencyTypeEnum.Soft, count: 48 * 3 });
        Assert.Equal(0, Badges);
        Assert.Equal(0, back.HeardOf<OnSyncPvpShopCommand>().Single().exp);

        server.StayOffUntil("2026-01-24T00:00:00Z");
        Assert.Empty(GiftsOf(server.LogIn(id.Value)));
    }

    [Fact]
    public void A_run_that_was_over_since_the_clock_was_ahead_goes_on_with_the_badges_whose_coins_are_left()
    {
        var gems = new PvpShopPurchaseCommand(2, 2, "price_soft");
        Assert.True(guest.Commits(gems));
        server.StayOffUntil("2026-01-10T00:00:00Z");
        server.LogIn(id.Value);
        var wallet = server.Get<WalletStore>();
        // Leaves 31 coins, which at three a badge buy back ten badges, with one coin over.
        wallet.Take(id, CurrencyTypeEnum.Soft, (int)wallet.Count(id, CurrencyTypeEnum.Soft) - 31);
        server.Get<Turns>().Run(() => server.Get<Rewards>().Grant(id, new ItemData(CurrencyTypeEnum.PvpShop, 12), new ItemData(RewardTypeEnum.PvpShopExp, 10)));

        server.StayOffUntil("2026-01-03T01:00:00Z");
        var back = server.LogIn(id.Value);
        Assert.Single(GiftsOf(back), item => item is { currencyItem: CurrencyTypeEnum.Soft, count: 12 * 3 }); // Of the later run.
        Assert.Equal(10, Badges);
        Assert.Equal(40, back.HeardOf<OnSyncPvpShopCommand>().Single().exp);
        // Pays for the gems again, so that the refusal can only come from the step sold before the
        // clock jumped.
        server.Get<Turns>().Run(() => server.Get<Rewards>().Grant(id, new ItemData(CurrencyTypeEnum.PvpShop, 48)));
        Assert.False(back.Commits(gems));

        server.StayOffUntil("2026-01-10T00:00:00Z");
        // The later run gets back its own 10 exp and the 12 badges for which 36 coins were paid
        // meanwhile.
        Assert.Equal(10, server.LogIn(id.Value).HeardOf<OnSyncPvpShopCommand>().Single().exp);
        Assert.Equal(12, Badges);
    }

    /// <param name="ahead">The clock shows this for a start at which nobody signs in.</param>
    [Theory, InlineData("2026-01-10T00:00:00Z"), InlineData("2026-01-05T16:30:00Z")]
    public void Coins_that_still_wait_when_the_run_goes_on_become_badges_again(string ahead)
    {
        // With no coins in the wallet, badges can only come back from the coins that still wait as
        // a gift.
        server.Get<WalletStore>().Take(id, CurrencyTypeEnum.Soft, 200);
        server.StayOffUntil(ahead);
        // The server exchanged them when it started, without a sign-in.
        Assert.Equal(0, Badges);
        server.StayOffUntil("2026-01-05T15:00:00Z");
        server.LogIn(id.Value);
        Assert.Equal([0, 48], new[] { server.Get<WalletStore>().Count(id, CurrencyTypeEnum.Soft), Badges });
    }

    long RequestFilm()
    {
        guest.Ask(new PvpShopPurchaseCommand(1, 3, PvpShopPurchaseCommand.FilmKey));
        return guest.HeardOf<OnAdRequestedCommand>().Single().requestId;
    }

    static IEnumerable<ItemData> GiftsOf(ServerAlone.Guest guest) => guest.HeardOf<OnApplyRewardCommand>().SelectMany(gift => gift.items);
}
