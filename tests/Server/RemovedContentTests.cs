/*
 * Checks that a player can still sign in, play and buy when database rows name content that no
 * longer exists or hold text that cannot be parsed. Each test signs in so that the rows get
 * written, spoils them by direct SQL, signs in again and looks at the pushes. Good parts of a gift
 * still arrive, bad parts are left out of what the client hears, and damaged text has to stay
 * stored until the player overwrites it.
 */
using Halden.Cards.Rewards;
using Halden.Data.Decks;
using Halden.Match.Commands;
using Halden.Pve;
using Halden.Shops.Offers;
using Halden.Shops.PvpShop;
using Server.Content;
using Server.Host;
using Server.Matches;
using Server.Payments;
using Server.Players;
using Server.Survival;

namespace Tests;

public sealed class RemovedContentTests : IDisposable
{
    const long player = 1001;
    readonly ServerAlone server = new("2026-01-03T12:00:00Z");

    public void Dispose() => server.Dispose();

    /// <summary>Cards, a chest and a region, all called "gone".</summary>
    [Fact]
    public void Rows_that_name_what_an_update_has_removed_keep_nobody_out_and_hold_nothing_else_back()
    {
        server.LogIn(player);
        // The updates below need rows to change, so the player is rated and signs in once more
        // before them.
        server.Get<PlayerStore>().Rate(player, 250);
        server.LogIn(player);
        // The first gift is JSON with one good item, the second is broken JSON, and the third is
        // plain item text with one good item. In camp_cards just the first word is swapped; the
        // text from the first space on is kept.
        string[] changes =
        [
            """insert into gifts (player, items) values (1001, '[{"type": "chest", "item": "gone", "count": 1}, {"type": "playerexp", "count": 7}]')""",
            "insert into gifts (player, items) values (1001, '[{damaged')",
            "insert into gifts (player, items) values (1001, 'gone 5,soft 40')",
            "update decks set cards = replace(cards, 'archer', 'gone') where place = 0",
            "update players set last_deck_pvp = 'gone|3'",
            "update shop_deals set goods = 'gone 8' where offer = 'daily_rare'",
            "update pvp_shop_goods set reward = 'gone 20' where level = 0 and slot = 0",
            "update regions set camp_cards = 'gone' || substr(camp_cards, instr(camp_cards, ' '))",
            "insert into saved_matches values (1001, 'key', 'gone', '', '', '{}', 0, 0, '{}', null)",
            "insert into saved_cards values (1001, 1, 'gone', 0, 0, 0, 0, 0)",
        ];
        // Each statement must hit exactly one row, as one that matched nothing would prove
        // nothing.
        Assert.All(changes, change => Assert.Equal(1, server.Get<Database>().Execute(change)));

        server.StayOffUntil("2026-01-03T13:00:00Z");
        var guest = server.LogIn(player);
        // These are the 7 exp of the first gift and the 40 coins of the third; the broken one
        // between them stops neither.
        Assert.Equal([7, 40], guest.HeardOf<OnApplyRewardCommand>().SelectMany(gift => gift.items).Select(item => item.count));
        Assert.DoesNotContain("gone", guest.HeardOf<OnSyncDailyCommand>().Single().data.Select(deal => deal.rewards[0].item));
        Assert.NotEqual("gone", guest.HeardOf<OnSyncPvpShopCommand>().Single().levels![0].rewardItems[0].oneReward[0].item);
        Assert.Equal(16, server.Get<Contenders>().WithLastDeck(player).Deck.Count);
        string?[] slots = [.. guest.HeardOf<OnSyncDeckCommand>().Single().data["0"].cards.Select(card => card.Value)];
        // The client gets an empty slot where no known card is left, and filling it makes the deck
        // fit to save and to play.
        string?[] mended = [.. slots.Select(card => string.IsNullOrEmpty(card) ? "ram_shed" : card)];
        Assert.True(guest.Commits(new SaveDeckCommand { ident = "0", name = "", cardIds = mended }));
        guest.Ask(new StartPvECommand { usedDeck = "0", region = "lawn" });
        Assert.Single(guest.HeardOf<OnPvEStartCommand>());
        Assert.Empty(server.Get<SavedMatchStore>().Cards(player));

        // What has been paid for arrives as well.
        guest = server.LogIn(player);
        Assert.Empty(guest.HeardOf<OnApplyRewardCommand>());
        var payments = server.Get<PaymentStore>();
        // Two of the gift rows inserted above still name what is gone. The chest of this payment
        // makes the third row counted at the end, while its gems arrive at once.
        int payment = payments.Add(player, new("box", "boxes", "boxes.1.99", ItemText.ReadAll(["chest_gone 1", "hard 170"])));
        server.Get<Turns>().Run(() => server.Get<Purchases>().Complete(payments.Find(payment)!, "order"));
        Assert.Equal(170, guest.HeardOf<OnApplyRewardCommand>().Single().items.Single().count);

        // What a later version may know again stays.
        Assert.Equal(3, server.Get<Database>().Query("select 1 from gifts where items like '%gone%'", _ => true).Count);
    }

    [Fact]
    public void Rows_that_can_not_be_read_keep_nobody_out_and_stay_until_the_player_replaces_them()
    {
        server.LogIn(player);
        server.Get<PlayerStore>().Rate(player, 250);
        server.LogIn(player);
        // The saved match names a known region and carries the store's current Digest, so it is
        // the recording that is wrong with it.
        string[] changes =
        [
            "update decks set cards = '[damaged' where place = 1",
            "update regions set best = '{damaged'",
            "update shop_deals set goods = 'damaged' where offer = 'daily_rare'",
            "update pvp_shop_goods set reward = 'damaged' where level = 0 and slot = 0",
            $"insert into saved_matches values (1001, 'key', 'lawn', '', '{server.Get<SavedMatchStore>().Digest}', '{{damaged', 0, 0, '{{}}', null)",
        ];
        Assert.All(changes, change => Assert.Equal(1, server.Get<Database>().Execute(change)));

        var guest = server.LogIn(player);
        string[] decks = [.. guest.HeardOf<OnSyncDeckCommand>().Single().data.Keys];
        Assert.Equal(("0", false), (decks[0], decks.Contains("1")));
        Assert.Equal(["lawn"], guest.HeardOf<OnSyncPveCommand>().Single().openedRegions);
        // Signing in must not tidy the damaged text away: each fragment completes a query that
        // finds it still at the end of its column.
        foreach (string table in (string[])["decks where cards", "regions where best", "saved_matches where recording"])
            Assert.Single(server.Get<Database>().Query($"select 1 from {table} like '%damaged'", _ => true));

        // Sixteen empty slots are enough to replace the damaged deck, which is listed again at the
        // next sign-in.
        Assert.True(guest.Commits(new SaveDeckCommand { ident = "1", name = "", cardIds = new string?[16] }));
        guest.Ask(new StartPvECommand { usedDeck = "0", region = "lawn" });
        Assert.Single(guest.HeardOf<OnPvEStartCommand>());
        Assert.Contains("1", server.LogIn(player).HeardOf<OnSyncDeckCommand>().Single().data.Keys);
    }
}
