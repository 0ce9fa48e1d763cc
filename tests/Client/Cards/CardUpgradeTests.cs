/*
 * Follows the upgrade of a card from the click to its consequences: the price, the refusal, the
 * celebration and the new player level with its window and gifts. Most tests begin with Open,
 * which sets the player's means on the server before the game starts and then opens the archer's
 * popup. They act through clicks and keys or directly on the client's controllers, let game time
 * pass with Run, and then read labels, presenters and counts. AssertMirrorsServer at the end of
 * the longer ones compares the client with the server.
 */
using System.Numerics;
using Engine;
using Halden.App.States;
using Halden.Cards.CardUpgrade;
using Halden.Cards.PlayerLevelUp;
using Halden.Cards.Properties;
using Halden.Common;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Match;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Halden.Ui.NotEnoughMoney;
using Halden.Ui.TopBar;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;
using Server.Players;

namespace Tests;

public sealed class CardUpgradeTests
{
    /// <summary>
    /// Read from the balance data, so that tests which need to have exactly enough, or one coin too
    /// few, still hold when the price changes.
    /// </summary>
    static readonly int secondLevelPrice = Balance.Of("levelup.common.2.price[0].count", "data/card_prices.json");
    static readonly CardId archer = new("archer");

    /// <summary>Opens the popup of the player's archer, which has copies for several levels.</summary>
    static Collector Open(int coins, int playerExp = 0)
    {
        var player = new Collector(prepare: server =>
        {
            var wallets = server.Get<WalletStore>();
            // Empties the purse first, so that the coins granted below are the whole amount and
            // not an addition to what the collector starts with.
            wallets.Take(Collector.Id, CurrencyTypeEnum.Soft, (int)wallets.Count(Collector.Id, CurrencyTypeEnum.Soft));
            ItemData[] goods = [new(CurrencyTypeEnum.Soft, coins), new(archer, 30), new(RewardTypeEnum.PlayerExp, playerExp)];
            server.Get<Rewards>().Grant(Collector.Id, goods);
        });
        player.Choose("archer", "infoButton");
        return player;
    }

    static int LevelOf(Collector player) => player.Get<UserCardsController>().GetCardLevel(archer);

    static void TapThroughCelebration(Collector player)
    {
        // The first Enter does not close the popup, as the label can still be read after it; the
        // second one does.
        player.Game.Run(.5);
        player.Game.App.Keyboard.Edit(EditCommand.Enter);
        Assert.Equal("Level 2", player.Game.Read("CardUpgradePopupView/levelLabel"));
        player.Game.App.Keyboard.Edit(EditCommand.Enter);
        Assert.False(player.Get<CardUpgradePopupPresenter>().IsShown);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1000, false)]
    [InlineData(1000, true)]
    public void A_double_click_buys_one_level_and_both_sides_agree(int left, bool isCut)
    {
        using var player = Open(secondLevelPrice + left);
        var game = player.Game;
        // Taken once, before the first click, so that the second lands on the same pixels even if
        // the popup has changed by then.
        var place = game.App.Screen.ToPixels(game.See("card_upgrade").Rect.Position);
        // In the cut case both clicks fall while there is no connection. It returns below, and the
        // ten seconds after it give both sides time to settle.
        game.IsOffline = isCut;
        game.Run(.2);
        for (int click = 0; click < 2; click++)
        {
            game.App.Pointers.Down(Pointer.Mouse, place);
            game.App.Pointers.Up(Pointer.Mouse, place);
            game.Run();
        }
        game.Run(.1);
        game.IsOffline = false;
        game.Run(10);

        game.App.Keyboard.Edit(EditCommand.Enter);
        game.Run(5);
        // With 1000 coins left the second click could pay for level 3 as well, which costs 50, so
        // only the handling of the double click keeps the level at 2.
        Assert.Equal((2, left), (LevelOf(player), player.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft)));
        game.AssertMirrorsServer(Collector.Id);
    }

    [Fact]
    public void A_refusal_names_what_is_short()
    {
        using var player = Open(secondLevelPrice - 1);
        var game = player.Game;
        game.Click("card_upgrade");
        game.Run(.5);
        Assert.True(player.Get<NotEnoughMoneyPopupPresenter>().IsShown);
        game.App.Keyboard.Edit(EditCommand.Escape);

        // The copies go before the button has had its turn to grey out.
        player.Get<WalletController>().AddMoney(CurrencyTypeEnum.Soft, 1);
        // The coin added above completes the price, so copies are all that is short: of 30 only 1
        // is left, and level 2 takes 2.
        player.Get<UserCardsController>().TakeExp(archer, 29);
        game.See("card_upgrade").Get<PriceButtonWidget>()!.Button.Click();
        game.Run(.5);
        Assert.Contains(game.See("HintView").GetBelow<Text>(), text => text.Value == "Not enough cards yet");
        Assert.Equal((1, false), (LevelOf(player), player.Get<NotEnoughMoneyPopupPresenter>().IsShown));
    }

    [Fact]
    public void An_open_popup_follows_a_level_that_was_gained_elsewhere()
    {
        using var player = Open(1000);
        // Bypasses the popup, which has to notice the change by itself. Of the 30 copies 2 are
        // used up, hence 28.
        player.Get<UserCardsController>().PurchaseCardLevelUp(archer);
        player.Game.Run(.2);
        string[] labels = ["nextLevelLabel", "card_upgrade/priceLabel", "CardPopupView/cardProgressBarView"];
        Assert.Equal(["Level 3", "50", "28/5"], labels.Select(player.Game.Read));
    }

    [Fact]
    public void Across_a_player_level_come_celebration_flight_window_and_gift_each_once()
    {
        // 38 points lie just below the second player level, so that the experience from this one
        // upgrade crosses it.
        using var player = Open(1000, playerExp: 38);
        var game = player.Game;
        game.ExpectErrors("Failed to get back id for Jackpot"); // The collector has no slot machine.
        player.Get<GlobalStateController>().BackToMainMenu();
        List<string> seen = [];
        var events = player.Get<EventDispatcher>();
        // Flights and the level event go into one list, so that the comparison at the end checks
        // their order and catches any that comes twice.
        events.Subscribe<OnTopBarFloatIcon>(flight => seen.Add(flight.Mode == TopBarModeEnum.Level ? "exp" : $"{flight.Currency}"));
        events.Subscribe<OnPlayerNewLevel>(() => seen.Add("level"));

        game.Click("card_upgrade");
        TapThroughCelebration(player);
        game.Run(7);
        Assert.Equal("2", player.Game.Read("PlayerLevelUpView/levelText"));
        // Health has grown with this level; damage only grows with the next one.
        var values = game.See("PlayerLevelUpView").GetBelow<CardPropertyView>().Select(row => row.Object.Find("valueLabel")!.Get<Text>()!);
        Assert.Equal([true, false, false, false], values.Select(value => value.Color == Colors.Growth));

        game.Click("okButton");
        // The level's gift comes as two windows, one for each currency, and the second opens only
        // after the first is confirmed.
        for (int gift = 0; gift < 2; gift++)
        {
            game.Run(.5);
            game.Click("RewardsView/confirmButton");
        }
        game.Run(7);
        Assert.Equal(["exp", "level", "Soft", "Hard"], seen);
        Assert.False(player.Get<MainPresenter>().HasOverlay());
        game.AssertMirrorsServer(Collector.Id);
    }

    [Fact]
    public void A_player_level_that_is_reached_on_the_way_into_a_match_opens_no_window()
    {
        using var game = SignedIn.EnterMenu();
        game.Get<UserController>().AddPlayerExp(100);
        // Sends the experience flying to the top bar, as an upgrade would, just before the match
        // is started.
        game.Get<EventDispatcher>().Trigger(new OnTopBarFloatIcon(TopBarModeEnum.Level, Vector2.Zero, 100));
        bool hasOpened = false;
        // Looks before each frame, since a window that opened and closed again on the way would be
        // missed by a single look at the end.
        game.BeforeFrame += () => hasOpened |= game.Get<PlayerLevelUpPresenter>().IsShown;
        game.Click("startButton");
        game.Run(18);
        // The valid game proves that the match was really reached; without it, a window that
        // stayed shut would mean little.
        Assert.Equal((true, false), (game.Get<GameService>().IsValidGame, hasOpened));
    }

    /// <summary>
    /// The last level begins at 18,290 points: one point below, experience is still promised, and
    /// from there on no longer.
    /// </summary>
    [Theory, InlineData(18_289, true), InlineData(18_290, false)]
    public void An_upgrade_promises_experience_until_the_highest_player_level(int playerExp, bool isPromised)
    {
        using var player = Open(secondLevelPrice, playerExp);
        Assert.Equal(isPromised, player.Game.Has("card_upgrade/upgradeExpContainer"));
    }

    [Fact]
    public void At_the_highest_player_level_experience_opens_no_window()
    {
        // 10 points beyond the start of the last level, so that neither the grant nor the 10
        // points added next can reach another one.
        using var player = new Collector(prepare: server => server.Get<Rewards>().Grant(Collector.Id, new ItemData(RewardTypeEnum.PlayerExp, 18_300)));
        player.Get<UserController>().AddPlayerExp(10);
        player.Get<EventDispatcher>().Trigger(new OnTopBarFloatIcon(TopBarModeEnum.Level, Vector2.Zero, 10));
        player.Game.Run(7);
        Assert.False(player.Get<PlayerLevelUpPresenter>().IsShown);
    }
}
