/*
 * Plays the slot machine and the exchanger against a server that the test controls. OpenMachine
 * must come first: it fills the shared player field, through which the properties reach the game,
 * and opens the window. Rig fixes the pattern of the next roll on the server, Spin does that and
 * taps the button, and RunUntilStop waits for the reels. Results are read from the reels, the
 * wallet and the labels, and AssertMirrorsServer compares the client with the server. Tests of
 * lost replies put the server to sleep or cut the connection in between.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using Engine;
using Halden.App.States;
using Halden.Cards.ChestOpening;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Shops.Exchanger;
using Halden.Shops.SlotMachine;
using Halden.Ui.Oops;
using Server.Host;
using Server.Players;
using Server.Slots;

namespace Tests;

/// <summary>The toy machine and its exchanger, from the tap to the wallet.</summary>
public sealed class SlotMachineTests
{
    Shopper player = null!;

    static readonly int jackpot = Balance.Of("slots.jackpot.starts_at");

    HeadlessGame Game => player.Game;
    SlotsPresenter Slots => Game.Get<SlotsPresenter>();
    long Tokens => Game.Get<WalletController>().GetMoney(CurrencyTypeEnum.CasinoToken);
    /// <summary>
    /// Needs the window to be loaded, since the reels are looked up in its view on each call.
    /// </summary>
    Reel[] Reels => [.. Slots.GetView()!.Object.GetBelow<Reel>()];
    string[] Line => [.. Reels.Select(reel => SymbolsOf(reel)[reel.centerIndex])];

    [Fact]
    public void Every_pattern_and_a_loss_stop_on_their_line_and_pay_only_then()
    {
        using var running = OpenMachine(tokens: 9);
        var service = Game.Get<SlotsService>();
        // The empty id stands for a loss, as it does in Rig.
        foreach (string pattern in service.GetAllPatternIds().Append(""))
        {
            long coins = player.Coins, gems = player.Gems, tokens = Tokens;
            Spin(pattern);
            double seconds = 0;
            // While the reels turn, only the token may be gone. The prize must not show in the
            // wallet before the stop, even if the reply is there earlier.
            for (; !Slots.IsSpinCompleted && seconds < 10; seconds += .1)
            {
                Assert.Equal([coins, gems, tokens - 1], new[] { player.Coins, player.Gems, Tokens });
                Assert.False(Game.Get<RewardsPresenter>().IsShown);
                Game.Run(.1);
            }
            Assert.InRange(seconds, 2, 4);
            if (pattern == "") Assert.Equal(3, Line.Distinct().Count());
            else Assert.Equal(service.GetLine(pattern, out _), Line);

            Game.Run(1);
            if (service.IsJackpotPattern(pattern)) Game.Click("jackpotPopupButton");
            Game.TakeAllRewards();
            Game.AssertMirrorsServer();
        }
        Game.Restart();
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void A_reel_never_changes_a_symbol_in_view()
    {
        using var running = OpenMachine(tokens: 0);
        var reel = Reels[0];
        // The view's handler is taken off, so that it isn't told of stops that belong to no spin
        // of the machine.
        reel.OnSpinReady -= Slots.GetView()!.Object.Get<SlotsView>()!.OnSpinReady;
        reel.endTime = new(.05f, .6f);
        bool isAtRest = false;
        reel.OnSpinReady += _ => isAtRest = true;
        // The two ducks in a row cover a stop on the symbol that already stands in the centre.
        // Eight rounds make 40 spins.
        foreach (string target in Enumerable.Repeat<string[]>(["coin", "duck", "duck", "gem", "crown"], 8).SelectMany(ids => ids))
        {
            isAtRest = false;
            reel.StartSpin();
            reel.StopSpin(target, isLongSpin: false);
            while (!isAtRest)
            {
                string[] before = SymbolsOf(reel);
                Game.Run();
                string[] now = SymbolsOf(reel);
                // In one frame the symbols may stand still or move by one place. From coin, duck,
                // gem the next frame may show crown, coin, duck: only the symbol at the edge is
                // new.
                Assert.True(now.SequenceEqual(before) || now[1..].SequenceEqual(before[..^1]) || now[..^1].SequenceEqual(before[1..]));
            }
            Assert.Equal(target, Line[0]);
        }
    }

    [Fact]
    public void Holding_spins_until_the_tokens_are_gone()
    {
        using var running = OpenMachine(tokens: 3);
        // A drag of no distance over 70 steps is a finger held on the button, which starts auto
        // spin.
        Game.Drag("spinKey", 0, 0, steps: 70);
        for (int step = 0; step < 1200 && !player.Reads("No tokens left"); step++) Game.Run(.2);
        Assert.True(player.Reads("No tokens left"));
        Game.Run(1);
        Assert.Equal(0, Tokens);
        Assert.Equal("Spin", Game.Read("spinKey"));
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void A_tap_ends_auto_spin_and_the_button_works_on()
    {
        using var running = OpenMachine(tokens: 5);
        Rig("coins");
        Game.Drag("spinKey", 0, 0, steps: 70);
        RunUntilStop();
        // This tap falls between two auto spins, when the first has cost one of five tokens. Five
        // seconds later there must still be four.
        Game.Click("spinKey");
        Game.Run(5);
        Assert.Equal(4, Tokens);
        Game.Click("spinKey");
        Assert.Equal(3, Tokens);
    }

    [Fact]
    public void A_spin_that_is_begun_while_a_prize_is_shown_keeps_its_own_back()
    {
        using var running = OpenMachine(tokens: 2);
        Spin("coins");
        RunUntilStop();
        long gems = player.Gems;
        // Starts while the coins are still being shown. After 2 seconds the gems must still be
        // held back; 4 seconds later they are in the wallet.
        Spin("gems");
        Game.Run(2);
        Assert.Equal(gems, player.Gems);
        Game.Run(4);
        Assert.Equal(gems + Balance.Of("slots.chances_in_1000[?(@.pattern == 'gems')].rewards[0]"), player.Gems);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_gift_that_comes_while_a_prize_flies_is_shown_after_it(bool isAutoSpin)
    {
        using var running = OpenMachine(tokens: 1);
        Rig("coins");
        if (isAutoSpin) Game.Drag("spinKey", 0, 0, steps: 70);
        else Game.Click("spinKey");
        RunUntilStop();
        ItemData[] gift = [new(CurrencyTypeEnum.Hard, 2), new(RewardTypeEnum.Chest, 1) { item = "chest_oak" }];
        // Given on the server straight after the stop, when the coins of the spin are still on
        // their way.
        Game.OnServer<Rewards>(rewards => rewards.Give(Game.Server!.Get<Clients>().Find(player.Id)!, gift));
        Game.Run(3);
        // Only after a single spin does the reward window wait for its button.
        if (!isAutoSpin) Game.Click("RewardsView/confirmButton");
        Game.RunUntil(() => Game.Get<OpenChestRewardPopupPresenter>().IsShown);
        if (isAutoSpin) Game.RunUntil(() => player.Reads("No tokens left")); // The machine goes on by itself.
        else Game.TakeAllRewards();
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void Auto_spin_ends_under_the_exchanger_and_a_double_click_on_its_X_pulls_no_lever()
    {
        using var running = OpenMachine(tokens: 5);
        Rig("coins");
        Game.Drag("spinKey", 0, 0, steps: 70);
        RunUntilStop();
        Game.Await(Game.Get<CurrencyShopPresenter>().LoadAndShowWindow(ExchangerTypeEnum.CasinoTokens, default));
        Game.Run(5);
        // The first click closes the exchanger, and the second could hit the machine below. Four
        // of five tokens show that no other spin began, neither by itself nor by the click.
        Game.ClickQuickly("CurrencyShopView/closeButton", 2);
        Game.Run(1);
        Assert.Equal((4, false), (Tokens, Game.Has("CurrencyShopView")));
    }

    [Theory]
    [InlineData("ducks")]
    [InlineData("chests")]
    public void A_prize_counts_although_the_machine_closes_while_it_is_shown(string pattern)
    {
        using var running = OpenMachine(tokens: 1);
        Spin(pattern);
        RunUntilStop();
        Game.Run(.5);
        Slots.CloseWindow();
        Game.TakeAllRewards();
        // What the closed machine no longer shows must still reach the client's wallet, or the two
        // sides would differ.
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void Double_clicks_and_Escape_do_nothing_during_a_spin()
    {
        using var running = OpenMachine(tokens: 3);
        Spin("coins");
        Game.Click("spinKey");
        Game.Press(EditCommand.Enter);
        Game.Press(EditCommand.Escape);
        Assert.True(Slots.IsShown);
        RunUntilStop();
        Game.Press(EditCommand.Escape);
        Assert.False(Slots.IsShown);
        Assert.Equal(2, Tokens);
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void A_late_reply_is_not_taken_for_that_of_the_next_spin()
    {
        using var running = OpenMachine(tokens: 2);
        var controller = Game.Get<SlotsController>();
        using var givenUp = new CancellationTokenSource();
        Game.Develop();
        Rig("coins");
        // This call is given up before its reply is awaited. Its "coins" must then be passed over
        // while the second call waits, as only "crowns" answers the debug jackpot.
        var first = controller.WaitSpinEnded(false, givenUp.Token);
        givenUp.Cancel();
        var second = controller.WaitSpinEnded(isDebugJackpot: true, default);

        Assert.True(first.IsCanceled);
        Assert.Equal("crowns", Game.Await(second));
    }

    [Fact]
    public void A_spin_without_a_reply_stops_as_a_loss_and_its_prize_comes_later()
    {
        using var running = OpenMachine(tokens: 2);
        Game.ExpectErrors("Spin cancelled!");
        Game.IsServerAsleep = true;
        Spin("gems");
        // No reply comes within these 20 seconds, so the client gives up and stops on three
        // different symbols.
        Game.Run(20);
        Assert.True(Slots.IsSpinCompleted);
        Assert.Equal(3, Line.Distinct().Count());

        Game.IsServerAsleep = false;
        Game.Run(5);
        Game.TakeAllRewards();
        // The late gems are taken by now; this spin must show its own coins and not the old reply.
        Spin("coins");
        RunUntilStop();
        Assert.Equal(["coin", "coin", "coin"], Line);
        Game.AssertMirrorsServer();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_connection_that_is_cut_in_mid_spin_spins_once(bool hasServerSpun)
    {
        using var running = OpenMachine(tokens: 2);
        Game.IsServerAsleep = true;
        Spin("gems");
        Game.Run(.2);
        // One step lets the server handle the spin before the cut; without it the request still
        // waits. Both ways the reels must end on the gems, with the token taken and the prize paid
        // once.
        if (hasServerSpun) Game.Server!.Step();
        // Goes offline before the server wakes, as otherwise the reply could still come through.
        Game.IsOffline = true;
        Game.IsServerAsleep = false;
        Game.Run(.2);
        Game.IsOffline = false;
        Game.Run(8);
        Assert.Equal(["gem", "gem", "gem"], Line);
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void A_spin_that_cannot_be_sent_gives_its_token_back()
    {
        using var running = OpenMachine(tokens: 1);
        Game.ExpectErrors("Failed to get back id");
        // Without an id for this back the command can't be sent, so no reply will come. The token
        // that the tap took must return.
        BacksOf(Game.Get<QvCommandServer>()).Remove(BackEnum.Game);
        Game.Click("spinKey");
        RunUntilStop();
        Assert.Equal(3, Line.Distinct().Count());
        Assert.Equal(1, Tokens);
    }

    [Fact]
    public void A_server_that_is_gone_in_mid_spin_leaves_no_reel_turning_and_costs_no_token()
    {
        using var running = OpenMachine(tokens: 2);
        Game.ExpectErrors("Spin cancelled!", "Reconnect to main server fatal failed");
        Game.IsOffline = true;
        Spin("coins");
        // 90 seconds leave time for the spin to be given up and for the reconnect to fail for
        // good.
        Game.Run(90);
        Assert.True(Slots.IsSpinCompleted);
        Assert.True(Game.Get<OopsPresenter>().IsShown);

        Game.IsOffline = false;
        Game.Restart();
        Assert.Equal(2, Tokens);
        Game.Await(Slots.LoadAndShowWindow(default));
        Game.Run(1);
        // Replaces the coins that are still rigged on the server, as that spin did not get there.
        Spin("gems");
        RunUntilStop();
        Assert.Equal(["gem", "gem", "gem"], Line);
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void An_unknown_pattern_shows_a_losing_line()
    {
        using var running = OpenMachine(tokens: 1);
        Game.ExpectErrors("Unknown pattern id <kites>");
        // The sleeping server keeps the real reply away, so the simulated one decides the spin.
        Game.IsServerAsleep = true;
        Game.Click("spinKey");
        Game.Get<QvCommandServer>().SimulateCommand(new OnSlotSpinCommand { patternId = "kites" });
        RunUntilStop();
        Assert.Equal(3, Line.Distinct().Count());
    }

    [Fact]
    public void The_own_jackpot_stands_still_until_its_popup_closes()
    {
        using var running = OpenMachine(tokens: 2);
        // Each spin adds 5 to the jackpot. After this loss it stands at its start value + 5, and
        // the winning spin makes it + 10.
        Spin("");
        RunUntilStop();
        Assert.Equal("Nobody yet", Game.See("lastJackpotWinner").Get<Text>()!.Value);
        long coins = player.Coins;
        Game.Develop();
        Slots.GetJackpot();
        Game.Run(6);
        // Behind the popup the machine still shows + 5 and no winner, while the popup tells the +
        // 10 that is won.
        Assert.True(player.Reads(Spaced(jackpot + 5)) && player.Reads(Spaced(jackpot + 10)) && player.Reads("Nobody yet"));
        Game.Press(EditCommand.Enter);
        Game.Run(2);
        Assert.True(player.Reads(Spaced(jackpot)));
        Assert.False(player.Reads("Nobody yet"));
        Assert.Equal(coins + jackpot + 10, player.Coins);
    }

    [Fact]
    public void The_jackpot_of_another_player_is_seen()
    {
        using var running = OpenMachine(tokens: 0);
        var rival = Game.Join(77).Get<QvCommandServer>();
        rival.SendCommandAndForget<StartGameCommand>();
        Game.Run(1);
        // The rival gets the same rating as OpenMachine gives by default, and then a token to spin
        // with.
        Game.OnServer<PlayerStore>(players => players.Rate(new(77), 450));
        Game.OnServer<WalletStore>(wallets => wallets.Add(new(77), CurrencyTypeEnum.CasinoToken, 1));
        Game.OnServer<SlotMachine>(machine => machine.SetNextPattern(new(77), "crowns"));
        rival.SendCommandAndForget<SlotsSpinCommand>();
        Game.Run(1);
        Assert.True(player.Sees("jackpotTaken"));
        Game.Run(6);
        // The jackpot is back at its start, and + 5 is the sum that the rival took with his single
        // spin.
        Assert.True(player.Reads(Spaced(jackpot)) && player.Reads(Spaced(jackpot + 5)) && player.Reads(Game.Players().Get(new(77)).Nickname));
        Assert.False(player.Sees("jackpotPopupRoot"));
    }

    [Fact]
    public void The_rolls_match_the_odds_that_the_window_shows()
    {
        const int spins = 100_000;
        using var running = OpenMachine(tokens: 0);
        var machine = Game.Server!.Get<SlotMachine>();
        var counts = Enumerable.Range(0, spins).CountBy(_ => machine.Roll().pattern).ToDictionary();
        foreach (string pattern in Game.Get<SlotsService>().GetAllPatternIds().Append(""))
        {
            double percent = double.Parse(Game.Read($"odds_{pattern}").Split('%')[0], CultureInfo.InvariantCulture);
            double expected = spins * percent / 100;
            // The allowed gap is four times the root of the expected count. At 2 percent, 2000 of
            // 100,000 rolls are expected, and about 179 more or fewer still pass.
            Assert.InRange(counts[pattern], expected - 4 * Math.Sqrt(expected), expected + 4 * Math.Sqrt(expected));
        }
    }

    [Fact]
    public void A_film_brings_one_token_a_day()
    {
        using var running = OpenMachine(tokens: 0);
        Game.Click("filmButton");
        Game.Run(7);
        player.TakeGoods();
        Assert.Equal(1, Tokens);
        Spin("");
        Game.Run(6);
        // The button stays away although the tokens are at zero again, since the day's film is
        // used.
        Assert.False(player.Sees("filmButton"));
        Game.AssertMirrorsServer();
    }

    [Theory]
    [InlineData(450, 1)]
    [InlineData(0, 0)] // The server refuses who has no toy machine yet.
    public void The_exchanger_takes_its_price_once_and_only_for_tokens(int rating, int tokens)
    {
        using var running = OpenMachine(tokens: 0, rating);
        Game.ExpectErrors("The toy machine is not open yet");
        var exchanger = Game.Get<CurrencyShopPresenter>();
        Game.Await(exchanger.LoadAndShowWindow(ExchangerTypeEnum.CasinoTokens, default));
        Game.Run(1);
        Game.Click("shop_item_tokens_one");
        Game.Run(.5);
        Game.Click("price_0");
        Game.Run(.5);
        Assert.Equal(tokens == 0, player.Reads("This can't be bought right now"));
        Game.TakeAllRewards();
        // With no tokens expected the price is 0 too: a refused purchase must leave the 200 coins
        // of a new player whole.
        int price = tokens * Balance.Of("packages.tokens_one.price[0].count", "data/exchange.json");
        Assert.Equal([200 - price, tokens], new[] { player.Coins, Tokens });
        Assert.Empty(Game.Get<RewardsController>().GetPoolRewards());
    }

    [Fact]
    public void A_package_without_a_price_is_free()
    {
        using var running = OpenMachine(tokens: 0);
        // Empties the price in the client's own data. The button is still called price_0, and the
        // 200 coins stay.
        PackagesOf(Game.Get<ExchangeService>())["tokens_one"].price = [];
        Game.Await(Game.Get<CurrencyShopPresenter>().LoadAndShowWindow(ExchangerTypeEnum.CasinoTokens, default));
        Game.Run(1);
        Assert.Contains("FREE", player.Tile("tokens_one"));
        Game.Click("shop_item_tokens_one");
        Game.Run(.5);
        Game.Click("price_0");
        Game.TakeAllRewards();
        Assert.Equal([200, 1], new[] { player.Coins, Tokens });
    }

    // Neither our server nor our data lead to a missing back or a free package.

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "nameToBackId")]
    static extern ref Dictionary<BackEnum, string> BacksOf(QvCommandServer commands);

    /// <summary>
    /// UnsafeAccessor returns a reference to the private field, so a change reaches the service
    /// itself. The name must match the field's.
    /// </summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "packages")]
    static extern ref Dictionary<string, ExchangeData.PackageData> PackagesOf(ExchangeService exchange);

    /// <summary>
    /// Rating and tokens are written into the server's stores, and the client gets them through the
    /// restart. Rewards are cleared away before the window opens. The default rating of 450 is
    /// enough for the machine, while 0 gets refused.
    /// </summary>
    Shopper OpenMachine(int tokens, int rating = 450)
    {
        player = new();
        Game.OnServer<PlayerStore>(players => players.Rate(player.Id, rating));
        Game.OnServer<WalletStore>(wallets => wallets.Add(player.Id, CurrencyTypeEnum.CasinoToken, tokens));
        Game.Restart();
        Game.TakeAllRewards();
        Game.Await(Slots.LoadAndShowWindow(default));
        Game.Run(1);
        return player;
    }

    void Rig(string pattern) => Game.OnServer<SlotMachine>(machine => machine.SetNextPattern(player.Id, pattern));

    void Spin(string pattern)
    {
        Rig(pattern);
        Game.Click("spinKey");
    }

    /// <summary>
    /// Gives up after 150 frames, so that reels that don't stop end the test instead of hanging it.
    /// </summary>
    void RunUntilStop()
    {
        for (int frame = 0; frame < 150 && !Slots.IsSpinCompleted; frame++) Game.Run();
        Assert.True(Slots.IsSpinCompleted);
    }

    static string[] SymbolsOf(Reel reel) => [.. reel.Object.GetBelow<Symbol>().Select(symbol => symbol.Object.Name["symbol_".Length..])];

    /// <summary>
    /// Writes sums as the labels do: 5010 becomes "5 010", with zeros filling the last three
    /// digits.
    /// </summary>
    static string Spaced(int coins) => $"{coins / 1000} {coins % 1000:000}";
}
