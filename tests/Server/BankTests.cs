/*
 * Checks which offers of the bank shop the server sends, sells and refuses, and how payments are
 * turned into goods. A test runs on a server with a set clock, which it moves by StayOffUntil or
 * RunUntil, and plays a Guest who logs in, reads the offers from what he has heard and buys with
 * Commits. What a player owns is often set straight in the stores, and he then logs in again to
 * get offers that fit it. Payments go in by HTTP through Post, as they come from outside the
 * game's own connection.
 */
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Progression.TrophyRoad;
using Halden.Shops.Offers;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Network.Http;
using Server.Accounts;
using Server.Host;
using Server.Players;

namespace Tests;

/// <summary>The server's half of the bank shop.</summary>
public sealed class BankTests : IDisposable
{
    const long player = 1001;
    /// <summary>
    /// Starts at noon, sixteen hours before the daily deals change at four in the morning.
    /// </summary>
    readonly ServerAlone server = new("2026-01-01T12:00:00Z");

    public void Dispose() => server.Dispose();

    /// <summary>
    /// The test itself buys the daily gift first, which is why the first case finds it sold.
    /// </summary>
    [Theory]
    [InlineData("daily_gift", "daily")] // Sold.
    [InlineData("soft_pocket", "daily")]
    [InlineData("nothing", "chests")]
    [InlineData("shop_sun", "chests")] // Too dear.
    [InlineData("special_welcome", "special")] // Not reached.
    public void What_is_not_on_offer_is_refused_and_changes_nothing(string offer, string group)
    {
        var guest = LogInWithEpicCard(player);
        Assert.True(guest.Commits(new PurchaseOfferCommand("daily_gift", "daily")));
        // What is heard starts afresh with each command: none of the login's messages are in this
        // list. The goods are sent before the transaction is committed.
        Assert.Equal(["store_update", "apply_rewards", "transaction_commit"], guest.Heard);
        // Taken after the gift, so that only the refused purchase could change it.
        long[] before = Wallet();

        Assert.False(guest.Commits(new PurchaseOfferCommand(offer, group)));
        Assert.Equal(["error", "transaction_rollback"], guest.Heard[^2..]);
        Assert.Equal(before, Wallet());
    }

    [Theory]
    [InlineData(1, 0, "oak")]
    [InlineData(1, 2, "oak jade")] // A Sun Chest may hold ten epic copies.
    [InlineData(0, 10, "jade sun")] // He needs no rare copies any more.
    [InlineData(0, 0, "")]
    public void A_chest_is_sold_while_the_player_needs_its_best_cards(int missingRares, int missingEpics, string expected)
    {
        LogInWithEpicCard(player);
        var cards = server.Get<CardStore>();
        // With all of these on their last level, the two cards below alone decide which chests are
        // needed.
        foreach (var card in cards.All(player).Where(card => card.Level > 0)) cards.Save(player, card with { Level = 10, Exp = 0 });
        // Mage needs 200 copies and ice_lamp 60. With 1 and 2 missing, mage has 196 and lacks
        // four, ice_lamp has 58 and lacks two. With 0 and 0 both are full, and no chest is left to
        // sell.
        cards.Save(player, new("mage", Level: 9, Exp: 200 - 4 * missingRares, IsOpen: true));
        cards.Save(player, new("ice_lamp", Level: 9, Exp: 60 - missingEpics, IsOpen: true));
        // Enough for the dearest chest, so the price keeps none of them back.
        server.Get<WalletStore>().Add(player, CurrencyTypeEnum.Hard, 500);
        server.Get<WalletStore>().Add(player, CurrencyTypeEnum.Soft, 500);

        var guest = server.LogIn(player);
        string[] offers = [.. guest.HeardOf<OnSyncBankCommand>().Single().groups["chests"].Select(offer => offer.id)];
        Assert.Equal(expected, string.Join(' ', offers).Replace("shop_", ""));
        // A chest that is not shown must not be sold either to a client that asks for it by name.
        foreach (string chest in (string[])["shop_sun", "shop_jade", "shop_oak"])
            if (!offers.Contains(chest)) Assert.False(guest.Commits(new PurchaseOfferCommand(chest, "chests")));
        // Buys the last chest of the list, which is the sun chest where he lacks ten epic copies.
        if (offers.Length > 0) Assert.True(guest.Commits(new PurchaseOfferCommand(offers[^1], "chests")));
    }

    [Fact]
    public void A_first_start_without_the_date_has_deals_too()
    {
        // A clock that was never set stands in 1970. The number of deals must be the same as on an
        // ordinary day.
        using var undated = new ServerAlone("1970-01-01T12:00:00Z");
        Assert.Equal(Deals(server.LogIn(player)).Length, Deals(undated.LogIn(player)).Length);
    }

    [Fact]
    public void The_deals_of_a_day_stay_until_four_also_when_the_server_is_off()
    {
        var guest = server.LogIn(player);
        var first = Deals(guest);
        // The gift is at 0, and the range takes 1 to 4, since its end is left out.
        Assert.All(first[1..5], deal => Assert.Equal(RewardTypeEnum.CardExp, deal.rewards[0].type));
        // A new player has no epic card, so its three copies become rare ones.
        Assert.Equal([20, 20, 8, 15], first[1..5].Select(deal => deal.rewards[0].count));
        Assert.Distinct(Goods(first));
        Assert.True(guest.Commits(new PurchaseOfferCommand("daily_common_1", "daily")));
        // The purchase brings exactly the count that the deal showed.
        Assert.Equal(20, server.Get<CardStore>().Get(player, first[1].rewards[0].item!).Exp);

        // One minute before the change. Both the goods and the mark of what was sold have to
        // outlast the time that the server was off.
        server.StayOffUntil("2026-01-02T03:59:00Z");
        var later = Deals(server.LogIn(player));
        Assert.Equal(Goods(first), Goods(later));
        Assert.Equal("daily_common_1", Assert.Single(later, deal => deal.isSold).id);

        server.StayOffUntil("2026-01-02T04:01:00Z");
        guest = server.LogIn(player);
        var next = Deals(guest);
        // Compares the gift, which is another one on the next day.
        Assert.NotEqual(Goods(first)[0], Goods(next)[0]);
        Assert.DoesNotContain(next, deal => deal.isSold);

        // A store's sync wipes the deals in the client.
        Assert.True(guest.Commits(new ForceSyncBankCommand()));
        // The order matters: the daily deals must follow the store's sync, or the client would be
        // left without them.
        Assert.Equal(["sync.store", "sync.daily_deals", "store_update", "transaction_commit"], guest.Heard);
        Assert.Equal(Goods(next), Goods(Deals(guest)));
    }

    /// <summary>One card lacks 39 copies for its last level, all others none.</summary>
    [Fact]
    public void A_deal_holds_copies_that_its_card_needs_and_goes_when_no_card_does()
    {
        // Takes the card of the first common deal, to make it the only one that still needs
        // copies.
        string card = Deals(server.LogIn(player))[1].rewards[0].item!;
        var cards = server.Get<CardStore>();
        var wallet = server.Get<WalletStore>();
        foreach (var owned in cards.All(player)) cards.Save(player, owned with { Level = 10 });
        // 400 - 39 = 361 copies, so a deal of 20 still fits.
        cards.Save(player, cards.Get(player, card) with { Level = 9, Exp = 400 - 39 });

        // A new card is drawn for a deal whose card has got its copies elsewhere. Only the gift may become coins.
        var guest = server.LogIn(player);
        Assert.Equal(["soft 75", $"{card} 20"], Offers());
        string[] gone = ["daily_common_2", "daily_rare", "daily_epic", "daily_chest"];
        Assert.Equal([.. gone, "shop_oak", "shop_jade", "shop_sun"], guest.HeardOf<OnBankUpdateCommand>().Single().removeItemsIds);
        // The client is told to remove them, and the server also refuses to sell them.
        Assert.All(gone, offer => Assert.False(guest.Commits(new PurchaseOfferCommand(offer, "daily"))));

        // A chest brings some of what the card lacks. Coins for the rest would be fewer than the deal costs.
        cards.AddCopies(player, card, 20);
        // The card now lacks 39 - 20 = 19 copies, one fewer than the deal holds.
        Assert.False(guest.Commits(new PurchaseOfferCommand("daily_common_1", "daily")));
        // The refusal has sent the deals again, and these are what is read here. The deal is gone
        // from them, and the coins are untouched.
        Assert.Equal(["soft 75"], Offers());
        Assert.Equal(200, wallet.Count(player, CurrencyTypeEnum.Soft));

        // What is free need not be needed.
        server.StayOffUntil("2026-01-05T12:00:00Z");
        guest = server.LogIn(player);
        Assert.Equal("chest_oak 1", Offers()[0]);

        string[] Offers() => [.. Deals(guest).Select(deal => $"{deal.rewards.Single().item} {deal.rewards.Single().count}")];
    }

    [Fact]
    public void A_special_offer_runs_once_from_when_it_is_first_sent()
    {
        // The first login makes the player, whose record can then be raised to the level that the
        // offer asks for.
        server.LogIn(player);
        var record = server.Get<PlayerStore>().Get(player);
        record.Level = 4;
        server.Get<PlayerStore>().Save(record);
        Assert.Empty(Offers(server.LogIn(player))); // Its chest would bring coins in place of epic cards.
        server.Get<CardStore>().AddCopies(player, "ice_lamp", 1);

        // Three days after the 10th, when the offer is first sent, and not after the 1st, when the
        // level was reached.
        long end = DateTimeOffset.Parse("2026-01-13T12:00:00Z").ToUnixTimeSeconds();
        // The second login, a minute before the end, must get the same end and not three new days.
        foreach (string time in (string[])["2026-01-10T12:00:00Z", "2026-01-13T11:59:00Z"])
        {
            server.StayOffUntil(time);
            Assert.Equal(end, Assert.Single(Offers(server.LogIn(player))).Value.endtime);
        }
        // At the very second of its end the offer is over, both in the list and for a purchase.
        server.StayOffUntil("2026-01-13T12:00:00Z");
        var guest = server.LogIn(player);
        Assert.Empty(Offers(guest));
        Assert.False(guest.Commits(new PurchaseOfferCommand("special_welcome", "special")));

        static Dictionary<string, ShopSpecialOfferData> Offers(ServerAlone.Guest guest) =>
            guest.HeardOf<OnSyncOffersCommand>().Single().currentOffers;
    }

    /// <param name="paidFirst">Which of the two payments that are in the store, on two devices, is paid first.</param>
    /// <param name="owner">Who owns the payments by then: the buyer, or the player for whose game the buyer's was given up.</param>
    [Theory, InlineData(0, player), InlineData(1, player), InlineData(1, player + 1)]
    public void What_was_let_through_to_the_store_brings_its_goods_once_also_when_the_special_offer_is_bought_or_over(int paidFirst, long owner)
    {
        var guest = Grow(player);
        // Three payments are begun while the offer runs, but only the first two are let through to
        // the store.
        int[] begun = [Begin(), Begin(), Begin()];
        Assert.Distinct(begun);
        Assert.All(begun[..2], payment => Assert.Equal(200, AskForStore(payment, player)));
        // The offer began on the 1st, so its three days are over by now.
        server.RunUntil("2026-01-05T12:00:00Z");
        Assert.False(guest.Commits(new PurchaseOfferCommand("special_welcome", "special")));
        server.LogIn(owner);
        // The new owner has logged in before, so that there is a player to move the buyer's
        // account to.
        if (owner != player) server.Get<Turns>().Run(() => server.Get<AccountStore>().Move(player, owner));
        long gems = server.Get<WalletStore>().Count(owner, CurrencyTypeEnum.Hard);

        Assert.True(Pay(begun[paidFirst]));
        // The third payment was begun in time but not let through, so it comes too late for the
        // store.
        Assert.Equal(400, AskForStore(begun[2], owner));
        // One of the two is reported a second time here. It is accepted again but must bring
        // nothing more, so the gems come from two purchases: 2 * 180 to 2 * 185.
        Assert.All(begun[..2], payment => Assert.True(Pay(payment)));
        // Each chest has some more.
        Assert.InRange(server.Get<WalletStore>().Count(owner, CurrencyTypeEnum.Hard) - gems, 2 * (170 + 10), 2 * (170 + 15));
        Assert.Empty(Grow(owner).HeardOf<OnSyncOffersCommand>().Single().currentOffers);

        // To the level from which the offer runs.
        ServerAlone.Guest Grow(long id)
        {
            LogInWithEpicCard(id);
            var record = server.Get<PlayerStore>().Get(id);
            record.Level = 4;
            server.Get<PlayerStore>().Save(record);
            return server.LogIn(id);
        }

        int Begin()
        {
            // An offer for real money is not committed. The server answers with the id of a
            // payment that is still to be made.
            Assert.False(guest.Commits(new PurchaseOfferCommand("special_welcome", "special")));
            return (int)guest.HeardOf<OnPaymentRequestAccepted>().Single().PaymentId;
        }

        int AskForStore(int payment, long asker)
        {
            // The payment service knows the asker by a session, so one is opened here without a
            // sign-in.
            server.Get<Sessions>().Open($"{asker}", new(asker) { Sid = $"{asker}" });
            return Post($"api/payment/create?sid={asker}", new()
            {
                ["data"] = new JObject { ["product_id"] = "boxes.1.99" },
                ["payload"] = new JObject { ["deferred_payment_id"] = payment },
            }).Status;
        }

        bool Pay(int payment)
        {
            // Order and receipt follow from the payment's id, so a repeated call reports the same
            // order again and not a new one.
            string receipt = new PracticeReceipt($"order {payment}", "boxes.1.99", $"{payment}", PaidAt: 0).ToJson();
            var purchase = new JObject { ["originalJson"] = receipt, ["signature"] = PracticeReceipt.Sign(receipt) };
            var answer = Post("payment/update/1", new() { ["purchase"] = purchase });
            return (int)JArray.Parse(answer.Body!.AsText())[0]["result"]! == 1;
        }
    }

    HttpResponse Post(string path, JObject body) =>
        server.Get<HttpRouter>().Answer(new(HttpMethod.Post, new($"http://localhost/{path}"), HttpBody.Json(body.ToString())));

    /// <summary>The better chests have epic copies, so nobody else may buy them.</summary>
    ServerAlone.Guest LogInWithEpicCard(long id)
    {
        // The first login makes the player and his cards. The second is needed because the offers
        // are chosen at login, and must take the added epic card into account.
        server.LogIn(id);
        server.Get<CardStore>().AddCopies(id, "ice_lamp", 1);
        return server.LogIn(id);
    }

    /// <summary>
    /// Demands exactly one sync of the deals since the last command or login, and fails if there
    /// are none or two.
    /// </summary>
    static ShopOneOfferData[] Deals(ServerAlone.Guest guest) => guest.HeardOf<OnSyncDailyCommand>().Single().data;
    static string[] Goods(ShopOneOfferData[] deals) => [.. deals.Select(deal => $"{deal.rewards[0]}")];

    long[] Wallet() => [.. Enum.GetValues<CurrencyTypeEnum>().Select(currency => server.Get<WalletStore>().Count(player, currency))];
}
