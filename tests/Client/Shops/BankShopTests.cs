/*
 * Drives the shop in a HeadlessGame through a Shopper, who chooses tiles, buys, takes the goods
 * and reads coins and gems. A purchase goes from the tile to a confirmation, from there as a
 * command to the server, and back as goods to be taken. The tests interrupt this path by putting
 * the server to sleep, cutting the connection, restarting or moving the calendar, and then compare
 * the wallets of both sides. Others send bank updates straight to the client and look at the tiles
 * that result.
 */
using Engine;
using Halden.Cards.ChestOpening;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.InGameEvents;
using Halden.Net;
using Halden.Services.Ads;
using Halden.Shops.BankShop;
using Halden.Shops.Items;
using Halden.Shops.Offers;
using Halden.Shops.SlotMachine;
using Halden.Ui.Main;
using Server.Events;
using Server.Players;
using Server.Shops;

namespace Tests;

/// <summary>Purchases from the tile to the wallet: whatever comes between, the client counts what the server does.</summary>
public sealed class BankShopTests
{
    const string refusal = "This can't be bought right now";
    const int start = 200;
    /// <summary>
    /// Balance.Offer gives the change an offer makes to a currency, so a price counts as negative:
    /// afterDeal lies below start, and start - afterDeal is the price on the tile.
    /// </summary>
    static readonly int afterDeal = start + Balance.Offer("daily_common_1", "soft"), filmCoins = Balance.Offer("soft_film", "soft");
    Shopper player = null!;

    HeadlessGame Game => player.Game;

    [Theory]
    [InlineData("soft_pocket")]
    [InlineData("daily_common_1")]
    [InlineData("daily_chest")]
    public void A_purchase_is_counted_once_and_stays_sold(string offer)
    {
        using var running = EnterMenu();
        player.WinEpicCard();
        player.Buy(offer);
        player.TakeGoods();
        AssertBought();
        player.Choose(offer);
        Assert.False(player.Sees("price_0"));

        // The restart builds the client's state anew from the server, so a purchase that was
        // counted on one side alone would show here.
        Game.Restart();
        AssertBought();

        void AssertBought()
        {
            Assert.Equal(start + Balance.Offer(offer, "soft"), player.Coins);
            Assert.Contains("Received", player.Tile(offer));
            Game.AssertMirrorsServer();
        }
    }

    /// <summary>Each has come out of the chest in copies enough for its second level, though the purchase counts them only at its end.</summary>
    [Fact]
    public void A_bought_chest_marks_the_cards_that_can_be_upgraded()
    {
        // The epic card comes first because the daily chest is not on sale without it.
        using var running = EnterMenu();
        player.WinEpicCard();
        player.Buy("daily_chest");
        Game.Press(EditCommand.Enter);
        Game.Run(1);
        Game.Press(EditCommand.Enter);
        Game.Run(25);
        var cards = Game.Root.GetBelow<OpenChestCardRewardView>().ToArray();
        Assert.Equal(5, cards.Length);
        Assert.All(cards, card => Assert.Contains(card.Object.GetBelow<Image>(), part => part.Object.Name == "upgradeAvailable"));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Quick_clicks_or_keys_reach_the_store_and_pay_nothing_there(bool isByKey)
    {
        using var running = EnterMenu();
        player.Choose("hard_pouch");
        // Five presses in quick succession may open the store once and must not run on into its
        // own buttons, so its view still has to be there a second later.
        if (!isByKey) Game.ClickQuickly("price_0", 5);
        for (int press = 0; isByKey && press < 5; press++)
        {
            Game.App.Keyboard.Edit(EditCommand.Enter);
            Game.Run(.15);
        }
        Game.Run(1);
        Assert.True(Game.Has("PracticeStoreView"));
    }

    [Fact]
    public void A_film_pays_three_times_a_day()
    {
        using var running = EnterMenu();
        for (int film = 0; film < 3; film++)
        {
            player.Choose("soft_film");
            // Long enough for the practice film to play to its end and for the reward to arrive.
            Game.Run(7);
            player.TakeGoods();
        }
        Assert.Equal(start + 3 * filmCoins, player.Coins);
        Assert.Contains("Received", player.Tile("soft_film"));
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void A_film_that_was_given_up_before_its_answer_leaves_the_next_answer_alone()
    {
        using var running = EnterMenu();
        using var closing = new CancellationTokenSource();
        var film = Game.Get<ShopOffersService>().GetOffer("soft_film")!;
        // Calls the purchaser directly to have a token for it. The token is cancelled before any
        // frame has run, so the server's answer arrives when nobody waits for it any more.
        var purchase = Game.Get<BankShopFactory>().CreatePurchaser().Purchase(film, false, default, closing.Token);
        closing.Cancel();
        Game.Run(1);
        Assert.True(purchase.IsCanceled);
        Assert.False(Game.Get<AdsPopupPresenter>().IsShown);

        player.Choose("soft_film");
        Game.Run(7);
        player.TakeGoods();
        // A single film is paid: the abandoned one gave nothing, and its late answer was not taken
        // for that of the second.
        Assert.Equal(start + filmCoins, player.Coins);
    }

    [Fact]
    public void A_film_that_was_refused_leaves_the_next_answer_alone()
    {
        using var running = EnterMenu();
        Game.ExpectErrors("'soft_film' is sold");
        int day = Game.Server!.Get<EventCalendar>()[InGameEventTypeEnum.DailyDeals].Run.Number;
        // Writes three purchases straight into the server's store. The client isn't told and still
        // offers the film, so the refusal has to come from the server.
        for (int film = 0; film < 3; film++) Game.OnServer<ShopStore>(store => store.AddPurchase(player.Id, day, "soft_film"));
        player.Choose("soft_film");
        Assert.True(player.Reads(refusal));

        // A wait left over from the refused film could swallow this answer; a request from another
        // feature shows that it still arrives.
        Assert.NotNull(Game.Await(Game.Get<QvCommandServer>().SendCommandAndWait<ShowSlotsAdCommand, OnAdRequestedCommand>(default)));
    }

    [Fact]
    public void Nobody_leaves_the_shop_before_the_server_has_answered()
    {
        using var running = EnterMenu();
        player.Choose("daily_common_1");
        // The command goes out but is not handled, which holds the purchase open between click and
        // answer.
        Game.IsServerAsleep = true;
        Game.Click("price_0");
        // Other tiles and tabs are blocked meanwhile, and the coins stay untouched until the
        // server has confirmed.
        Assert.False(Game.CanClick("shop_item_daily_gift") || Game.CanClick("tab_home"));
        Assert.Equal(start, player.Coins);

        Game.IsServerAsleep = false;
        Game.Run(1);
        player.TakeGoods();
        Assert.Equal(afterDeal, player.Coins);
        Game.AssertMirrorsServer();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_shop_that_closes_in_mid_purchase_loses_neither_price_nor_goods(bool areGoodsShown)
    {
        using var running = EnterMenu();
        var popup = Game.Get<BankShopPopupPresenter>();
        Game.Await(popup.LoadAndShowWindow(CurrencyTypeEnum.Unknown, default));
        Game.Run(.5);
        Game.Click("BankShopPopupView/shop_item_daily_common_1");
        Game.Run(.5);
        // The two cases close the popup at different moments: with the server awake the goods are
        // already on screen, and with it asleep the answer is still to come.
        Game.IsServerAsleep = !areGoodsShown;
        Game.Click("price_0");
        Game.Run(.5);
        Assert.Equal(areGoodsShown, player.Sees("RewardsView"));
        popup.CloseWindow();

        Game.IsServerAsleep = false;
        Game.Run(1);
        // When the popup closed before the answer, the goods are shown afterwards and have to be
        // taken; otherwise closing it has already taken them away.
        if (!areGoodsShown) player.TakeGoods();
        Assert.False(player.Sees("RewardsView"));
        Assert.Equal(afterDeal, player.Coins);
        Game.AssertMirrorsServer();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_connection_that_is_cut_in_mid_purchase_sells_once(bool hasServerSold)
    {
        using var running = EnterMenu();
        player.Choose("daily_common_1");
        Game.IsServerAsleep = true;
        Game.Click("price_0");
        Game.Run(.2);
        // One step lets the server sell while its answer can't reach the client before the cut.
        // Without the step, the command itself is still unhandled when the connection goes.
        if (hasServerSold) Game.Server!.Step();
        Game.IsOffline = true;
        Game.IsServerAsleep = false;
        Game.Run(.2);
        Game.IsOffline = false;
        // Leaves time to connect again and settle the open purchase, which must end as one sale in
        // both cases.
        Game.Run(6);

        player.TakeGoods();
        Assert.Equal(afterDeal, player.Coins);
        Game.AssertMirrorsServer();
    }

    /// <param name="diesWithServer">The server has not even read the command.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void A_restart_in_mid_purchase_counts_it_once_and_leaves_the_shop_open(bool diesWithServer)
    {
        using var running = EnterMenu();
        player.Choose("daily_common_1");
        Game.IsServerAsleep = true;
        Game.Click("price_0");
        // The command dies unread with the server, so after the restart the player still has all
        // 200 coins. A server that lives on handles it, and the deal's price is gone.
        if (diesWithServer) Game.KillServer();
        Game.IsServerAsleep = false;
        Game.Restart();
        Assert.False(player.Sees("RewardsView"));
        Assert.Equal(diesWithServer ? start : afterDeal, player.Coins);

        // A second purchase shows that no lock from the interrupted one is left on the shop.
        player.Buy("soft_pocket");
        player.TakeGoods();
        Game.AssertMirrorsServer();
    }

    [Fact]
    public void A_refused_purchase_costs_nothing_and_says_so()
    {
        using var running = EnterMenu();
        Game.ExpectErrors("not enough soft");
        // Leaves 50 coins on the server while the client goes on showing 200. The client therefore
        // lets the purchase through, and the server is the one to refuse it.
        Game.OnServer<WalletStore>(wallets => wallets.Take(player.Id, CurrencyTypeEnum.Soft, 150));
        player.Buy("daily_common_1");
        Assert.True(player.Reads(refusal));
        Assert.Equal(start, player.Coins);
        Assert.Contains($"{start - afterDeal}", player.Tile("daily_common_1"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Too_few_gems_lead_to_the_gems(bool isPopup)
    {
        using var running = EnterMenu();
        // Brings the sun chest into the shop, which doesn't sell it to a new player.
        player.WinEpicCard();
        if (isPopup)
        {
            Game.Await(Game.Get<BankShopPopupPresenter>().LoadAndShowWindow(CurrencyTypeEnum.Unknown, default));
            Game.Run(.5);
            Game.Click("BankShopPopupView/shop_item_shop_sun");
            Game.Run(.5);
            Game.Click("price_0");
            Game.Run(.5);
        }
        else player.Buy("shop_sun");
        Game.Click("shopButton");
        Game.Run(1);

        // The same tile can exist in the shop and in its popup, so the path names the view in
        // which the player must have stayed.
        Game.Click($"{(isPopup ? "BankShopPopupView" : "BankShopView")}/shop_item_hard_pouch");
        Game.See("purchase_confirm_hard_pouch");
        Assert.Equal(30, player.Gems);
    }

    [Fact]
    public void The_popup_opens_at_the_currency_that_was_asked_for_and_escape_closes_it()
    {
        using var running = EnterMenu();
        Game.Await(Game.Get<BankShopPopupPresenter>().LoadAndShowWindow(CurrencyTypeEnum.Hard, default));
        Game.Run(1);
        Game.Click("BankShopPopupView/shop_item_hard_hoard");
        // The first Escape closes the confirmation of the chosen tile and the second the popup
        // itself.
        Game.Press(EditCommand.Escape);
        Game.Press(EditCommand.Escape);
        Assert.False(Game.Get<MainPresenter>().HasOverlay());
    }

    [Fact]
    public void A_new_day_renews_the_tiles_and_sells_nothing_that_was_chosen_yesterday()
    {
        using var running = EnterMenu();
        // Both offers are sold out before the day changes, so the new day has something to renew.
        foreach (string offer in (string[])["soft_pocket", "daily_gift"])
        {
            player.Buy(offer);
            player.TakeGoods();
        }
        long coins = player.Coins;
        player.Choose("daily_common_1");
        // Four hours past the clock's midnight start is where the shop's day turns over, as the
        // remaining 23h 59m below confirm.
        Game.MoveCalendar(TimeSpan.FromHours(4));
        Game.Run(2);
        // The confirmation still open belongs to yesterday's deal; confirming it now must be
        // refused without cost.
        Game.Click("price_0");
        Game.Run(.5);
        Assert.True(player.Reads(refusal));
        Assert.Equal(coins, player.Coins);

        Assert.True(player.Reads("23h 59m"));
        Assert.Contains("FREE", player.Tile("soft_pocket"));
        player.Buy("daily_gift");
        player.TakeGoods();
        Game.AssertMirrorsServer();
    }

    /// <param name="isChosen">The player looks at the offer already when all offers are sent anew.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void Offers_that_are_sent_anew_are_sold_from_the_tiles_that_stand(bool isChosen)
    {
        using var running = EnterMenu();
        if (isChosen) player.Choose("soft_pocket");
        // All offers arrive anew, but a tile or confirmation made before that must still lead to a
        // valid purchase.
        Game.Await(Game.Get<QvCommandServer>().SendCommandWithTransaction<ForceSyncBankCommand>(default));
        if (!isChosen) player.Choose("soft_pocket");
        Game.Click("price_0");
        Game.Run(.5);
        player.TakeGoods();
        Assert.Equal(start + Balance.Offer("soft_pocket", "soft"), player.Coins);
    }

    [Fact]
    public void Deals_end_on_time_also_when_no_server_says_so()
    {
        using var running = EnterMenu();
        // Moves the end on the client alone to three seconds from now. After two seconds the gift
        // is still free, and after four the tile is closed without a word from the server.
        Game.Get<ShopOffersService>().SetGroupEndRealTime("daily", (float)Game.Get<Clock>().Real + 3);
        Game.Run(2);
        Assert.Contains("FREE", player.Tile("daily_gift"));
        Game.Run(2);
        Assert.Contains("Not now", player.Tile("daily_gift"));
        player.Choose("daily_gift");
        Assert.True(player.Reads(refusal));
    }

    [Fact]
    public void An_update_removes_and_adds_tiles()
    {
        using var running = EnterMenu();
        var commands = Game.Get<QvCommandServer>();
        const string sun = """{"ident": "shop_sun", "price": [], "rewards": [{"type": "chest", "item": "chest_sun", "count": 1}]}""";
        // The chest is both listed and removed in this update, and the removal wins.
        commands.SimulateCommand<OnBankUpdateCommand>($$"""{"items": {"chests": [{{sun}}]}, "removed": ["shop_sun"]}""");
        Game.Run();
        Assert.False(player.Sees("shop_item_shop_sun"));

        // The JSON closes with two braces in a row, so the string needs three dollar signs to tell
        // them from an inserted value.
        commands.SimulateCommand<OnBankUpdateCommand>($$$"""{"items": {"chests": [{{{sun}}}]}}""");
        Game.Run();
        Assert.Equal("shop_item_shop_sun", Game.See("group_chests/line_1").Children[0].Name);
    }

    [Fact]
    public void Chests_that_a_new_card_brings_stand_where_they_will_after_a_restart()
    {
        using var running = EnterMenu();
        string[] before = Tiles();
        player.WinEpicCard();
        string[] after = Tiles();
        // Except keeps the order of the second list, so this checks which tiles are new as well as
        // how they follow one another.
        Assert.Equal(["shop_item_daily_chest", "shop_item_shop_jade", "shop_item_shop_sun"], after.Except(before));
        Game.Restart();
        // After the restart the tiles are built from nothing, and their order must match the one
        // reached by inserting into a standing shop.
        Assert.Equal(Tiles(), after);

        string[] Tiles() => [.. Game.See("BankShopView").GetBelow<ShopItemView>().Select(tile => tile.Object.Name)];
    }

    [Fact]
    public void The_contents_of_a_confirmed_purchase_count_without_their_chests()
    {
        using var running = EnterMenu();
        // The chest in the contents is left out of the count, while the 5 gems are added to the 30
        // at the start.
        Game.Get<QvCommandServer>().SimulateCommand<OnBuyOfferConfirmCommand>("""
            {"offer": {"contents": [{"type": "chest", "item": "chest_sun", "count": 1}, {"type": "currency", "item": "hard", "count": 5}]}}
            """);
        Game.Run();
        Assert.Equal(35, player.Gems);
    }

    [Fact]
    public void No_title_stands_above_nothing_when_no_chest_is_for_sale()
    {
        using var running = EnterMenu();
        Assert.True(player.Sees("group_chests"));
        Game.ExpectErrors("no use for 'daily_common_1'");
        Game.OnServer<CardStore>(cards =>
        {
            // Raises every card to level 10 on the server alone. The client learns of it through
            // the refused purchase below, after which the group of chests goes together with its
            // title.
            foreach (var card in cards.All(player.Id)) cards.Save(player.Id, card with { Level = 10 });
        });
        player.Buy("daily_common_1");
        Assert.False(player.Sees("group_chests"));
    }

    [Fact]
    public void A_tile_follows_the_copies_of_its_card()
    {
        using var running = EnterMenu();
        var copies = Game.Get<ShopOffersService>().GetOffer("daily_common_1")!.Rewards;
        // Adds the copies on the client without a purchase; the tile's progress, written as
        // copies/needed, has to follow by itself.
        Game.Get<UserInventoryController>().AddItems(copies);
        Assert.Contains(player.Tile("daily_common_1"), text => text.StartsWith($"{copies.Single().count}/"));
    }

    Shopper EnterMenu()
    {
        // Game reads this field, so no test can touch the game before this call. The caller
        // disposes the shopper.
        player = new();
        return player;
    }
}
