/*
 * Plays through the badge shop, from its opening through rising prices, films and locked levels to
 * the exchange of badges for coins when it closes. OpenShop prepares the rating, badges and
 * experience on the server, moves the calendar into a run and opens the window. The tests then buy
 * through the presenter or by clicks and compare the wallet with prices read from the balance data
 * by Price. Time passes only when a test runs the game or moves the calendar, and many tests end
 * by comparing the game with the server.
 */
using Engine;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Wallet;
using Halden.Services.Ads.Practice;
using Halden.Shops.PvpShop;
using Halden.Ui.Views;
using Server.Host;
using Server.Players;
using Server.Shops;

namespace Tests;

public sealed class PvpShopTests
{
    /// <summary>
    /// Moving by untilOpen lands about an hour inside a run of 72 hours, so roughly 71 hours are
    /// left after OpenShop.
    /// </summary>
    static readonly TimeSpan untilOpen = TimeSpan.FromHours(41), run = TimeSpan.FromHours(72);
    Shopper player = null!;

    HeadlessGame Game => player.Game;
    PvpShopPresenter Shop => Game.Get<PvpShopPresenter>();
    long Badges => Game.Get<WalletController>().GetMoney(CurrencyTypeEnum.PvpShop);

    [Fact]
    public void A_good_gets_dearer_until_it_is_sold_and_a_double_tap_buys_once()
    {
        using var running = OpenShop(badges: 40);
        long coins = player.Coins;
        Shop.OnPurchase(1, 1, 0, default);
        // The second call follows with no game time in between, so it meets a purchase that is
        // still under way. One price is taken and the tile moves on by one step only.
        Shop.OnPurchase(1, 1, 0, default);
        Game.TakeAllRewards();
        Assert.Equal(40 - Price(1, 1), Badges);
        Assert.Contains($"{Price(1, 1, step: 1)}", player.Tile("1"));

        Game.Click("level_1/shop_item_1");
        Game.Run(.5);
        Game.Click("price_0");
        Game.TakeAllRewards();
        // The badges have paid step 0 and step 1, and the two purchases together brought 200
        // coins.
        Assert.Equal([40 - Price(1, 1) - Price(1, 1, step: 1), coins + 200], new[] { Badges, player.Coins });
        Game.AssertMirrorsServer();

        string[] cards = player.Tile("0");
        Game.Restart();
        PressKey();
        Assert.Contains("Received", player.Tile("1"));
        // The cards on offer must be the same after a restart, so that a player can't get other
        // goods by starting anew.
        Assert.Equal(cards, player.Tile("0"));
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void The_second_price_is_paid_in_gems_and_stays_marked_until_the_next_run()
    {
        using var running = OpenShop(badges: 40, exp: 40);
        // The arguments are level 2, good 0 and price 1, which is the one in gems. Level 2 is open
        // because the shop was prepared with 40 experience.
        Shop.OnPurchase(2, 0, 1, default);
        Game.TakeAllRewards();
        Assert.Equal([40, 30 - Price(2, 0, "gems")], new[] { Badges, player.Gems });
        Game.AssertMirrorsServer();

        Game.Restart();
        PressKey();
        Assert.True(HasMark());
        Game.MoveCalendar(run);
        // The first jump of 72 hours ends the run and the second adds the other 96 of the week,
        // which leads to the same point in the next run.
        Game.MoveCalendar(TimeSpan.FromDays(7) - run);
        Assert.False(HasMark());

        bool HasMark() => Shopper.Texts(Game.See("PvpShopView").Get<PvpShopView>()!).Contains("!");
    }

    [Fact]
    public void A_good_whose_steps_in_gems_are_all_paid_is_still_sold_for_badges()
    {
        using var running = OpenShop(badges: 40, exp: 40);
        for (int step = 0; step < 3; step++)
        {
            Shop.OnPurchase(2, 0, 1, default);
            Game.TakeAllRewards();
        }
        // The three gem steps are added up from the 30 gems at the start. The badge price has not
        // risen with them: further down, the good still costs its step 0.
        Assert.Equal(30 - Enumerable.Range(0, 3).Sum(step => Price(2, 0, "gems", step)), player.Gems);
        // Moves the second level's shelf into view, so that its tile can be clicked.
        Game.Drag("PvpShopView/scrollRect", -300, 0);
        Game.Run(1);
        Game.Click("level_2/shop_item_0");
        Game.Run(.5);
        Game.Click("price_0");
        Game.TakeAllRewards();
        Assert.Equal(40 - Price(2, 0), Badges);
    }

    [Fact]
    public void In_place_of_a_card_that_needs_no_copies_any_more_another_stands_there_at_once()
    {
        using var running = OpenShop(badges: 40);
        Game.ExpectErrors("no use for good 0");
        string card = CardOnTile();
        // Only the server learns that the card is at level 10, so the game still offers it. The
        // purchase is refused, the badges stay, and the server's answer puts another card on the
        // tile.
        Game.OnServer<CardStore>(cards => cards.Save(player.Id, cards.Get(player.Id, card) with { Level = 10 }));
        Buy();
        Assert.True(player.Reads("This can't be bought right now"));
        Assert.Equal(40, Badges);
        Assert.NotEqual(card, CardOnTile());

        card = CardOnTile();
        Buy();
        Game.TakeAllRewards();
        Assert.Equal([40 - Price(1, 0), 20], new[] { Badges, Game.Get<UserCardsController>().GetCardExp(new(card)) });

        string CardOnTile() => Game.See("level_1/shop_item_0").GetBelow<BaseCardView>().Single().Card!.Id.Value!;

        void Buy()
        {
            Game.Click("level_1/shop_item_0");
            Game.Run(.5);
            Game.Click("price_0");
            Game.Run(1);
        }
    }

    [Fact]
    public void Only_a_watched_film_takes_the_good()
    {
        using var running = OpenShop(badges: 0);
        Game.Click("level_1/shop_item_3");
        Game.Run(1);
        // The film breaks off, and the four seconds that follow would show a good that was given
        // all the same.
        Game.Get<PracticeFilms>().Fail(new(509, "No connection"));
        Game.Run(4);
        Assert.DoesNotContain("Received", player.Tile("3"));

        Game.Click("level_1/shop_item_3");
        Game.Run(7);
        player.TakeGoods();
        // The shop started with no badges, so the whole amount must come from the film. The data
        // counts levels from 0, and levels[0][3] is the tile level_1/shop_item_3.
        Assert.Equal(Balance.Of("duel_shop.levels[0][3].reward"), Badges);
        Assert.Contains("Received", player.Tile("3"));
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void The_end_closes_a_confirmation_and_turns_badges_into_coins()
    {
        using var running = OpenShop(badges: 40);
        long coins = player.Coins;
        Game.Click("level_1/shop_item_1");
        Game.Run(.5);
        // An hour passed plus 72 hours less 62 minutes leaves two minutes, so the end comes while
        // the confirmation is open.
        Game.MoveCalendar(run - TimeSpan.FromMinutes(62)); // It has been open for an hour already.
        Game.RunUntil(() => player.Reads("The shop has closed"));
        Assert.False(player.Sees("price_0"));

        Game.Press(EditCommand.Enter);
        Assert.False(Shop.IsShown);
        Game.TakeAllRewards();
        // The 40 badges are exchanged at three coins each, which makes 120.
        Assert.Equal([0, coins + 120], new[] { Badges, player.Coins });
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void Badges_that_are_shown_when_the_shop_closes_do_not_count()
    {
        using var running = OpenShop(badges: 0);
        // The badges are given while the shop is open, but their window is still up when the run
        // ends. Taking them afterwards must not leave any in the wallet.
        Game.OnServer<Rewards>(rewards => rewards.Give(Game.Server!.Get<Clients>().Find(player.Id)!, new ItemData(CurrencyTypeEnum.PvpShop, 10)));
        Game.Run(1);
        Game.MoveCalendar(run);
        Game.Press(EditCommand.Enter);
        Game.TakeAllRewards();
        Assert.Equal(0, Badges);
        Game.AssertMirrorsServer();
    }

    /// <summary>The computer starts with a wrong date from before the run, and the network puts it right.</summary>
    [Fact]
    public void Badges_come_back_to_a_player_who_is_there()
    {
        using var running = OpenShop(badges: 40);
        long coins = player.Coins;
        var error = TimeSpan.FromHours(8);
        // Eight hours back from one hour after the opening is seven hours before it. Started at
        // that date, the game and server treat the shop as closed and exchange the badges.
        Game.MoveCalendar(-error);
        Game.KillBoth();
        Game.TakeAllRewards();
        Assert.Equal([0, coins + 120], new[] { Badges, player.Coins });

        Game.MoveCalendar(error);
        // The corrected date undoes the exchange: the badges return and the 120 coins go.
        Assert.Equal([40, coins], new[] { Badges, player.Coins });
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void The_key_comes_with_the_rating_and_who_waits_at_the_closed_shop_is_let_in()
    {
        using var running = player = new();
        Assert.False(player.Sees("pvpShopButton"));
        Game.Reach(250);
        PressKey();
        Assert.True(player.Reads("Closed for now"));
        Game.MoveCalendar(untilOpen);
        Assert.False(player.Reads("Closed for now"));
        Assert.True(player.Sees("shop_item_3"));
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(40, 3)]
    [InlineData(9999, 6)] // The game's data has no threshold for a sixth level.
    public void The_lock_begins_at_the_first_level_that_is_not_reached(int exp, int level)
    {
        using var running = OpenShop(badges: 0);
        // The command goes straight to the presenter with one shelf repeated six times, so the
        // levels differ only by their number and the experience decides where the lock stands.
        OnSyncPvpShopCommand.LevelData shelf = new() { rewardItems = [new() { oneReward = [new(CurrencyTypeEnum.Soft, 1)] }] };
        Shop.OnSyncPvpShopCommand(new() { exp = exp, levels = [.. Enumerable.Repeat(shelf, 6)] });
        Game.Await(Shop.LoadAndShowWindow(default));
        Game.Run(1);
        // The same corner of the level and of the lock panel must agree within one unit. With 40
        // experience, level 2 is reached and the lock begins at level 3.
        Assert.Equal(Game.See($"levelsTransform/level_{level}").Rect.Corner(0).X, Game.See("lockPanel").Rect.Corner(0).X, 1f);
    }

    Shopper OpenShop(int badges, int exp = 0)
    {
        player = new();
        Game.MoveCalendar(untilOpen);
        Game.OnServer<PlayerStore>(players => players.Rate(player.Id, 250));
        Game.OnServer<WalletStore>(wallets => wallets.Add(player.Id, CurrencyTypeEnum.PvpShop, badges));
        Game.OnServer<PvpShopStore>(store => store.AddExp(player.Id, exp));
        // The stores were filled behind the game's back; the restart loads them, and a rating of
        // 250 brings the key that PressKey needs.
        Game.Restart();
        Game.TakeAllRewards();
        PressKey();
        return player;
    }

    /// <summary>
    /// Levels count from 1 here and from 0 in the data, while goods and steps count from 0 in both:
    /// Price(2, 0, "gems", 1) reads duel_shop.levels[1][0].gems[1].
    /// </summary>
    static int Price(int level, int good, string currency = "badges", int step = 0) =>
        Balance.Of($"duel_shop.levels[{level - 1}][{good}].{currency}[{step}]");

    void PressKey()
    {
        Game.Click("pvpShopButton");
        Game.Run(1);
    }
}
