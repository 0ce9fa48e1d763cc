using Halden.Common;
using Halden.Data;
using Halden.Shops.Offers;
using Server.Content;
using Server.Host;
using Server.Payments;
using Server.Players;

namespace Server.Shops;

/// <summary>
/// Offers for real money that a player gets once in his life. Their hours begin when he is first told of them, which is not before
/// he can use what they hold.
/// </summary>
public sealed class SpecialOffers
{
    readonly Chests chests;
    readonly Clients clients;
    readonly Database database;
    readonly PlayerStore players;
    readonly Purchases purchases;
    readonly TimeProvider time;
    readonly SpecialOfferRules rules;

    public SpecialOffers(
        Chests chests, Clients clients, Database database, PlayerStore players, Purchases purchases, TimeProvider time, GameContent content)
    {
        this.chests = chests;
        this.clients = clients;
        this.database = database;
        this.players = players;
        this.purchases = purchases;
        this.time = time;
        rules = content.Section<SpecialOfferRules>("special_offers");
        database.Prepare("special_offers", """
            create table special_offers (
                player integer not null, offer text not null, ends integer not null, bought integer not null, primary key (player, offer))
            """);
        purchases.Paying += OnPaying;
        purchases.Paid += OnPaid;
    }

    public IEnumerable<string> Ids => rules.offers.Select(offer => offer.id);

    /// <summary>When an offer that begins now will end.</summary>
    long End => time.GetUtcNow().AddHours(rules.hours).ToUnixTimeSeconds();

    public bool Has(string offerId) => Ids.Contains(offerId);

    [AtLogin, AtHome]
    public void Send(Client client)
    {
        var player = players.Get(client.Player);
        foreach (var offer in rules.offers.Where(offer => offer.IsReachedBy(player) && IsWorthItsPrice(player.Id, offer)))
            database.Execute("insert or ignore into special_offers values (?1, ?2, ?3, 0)", player.Id.Value, offer.id, End);
        SendRunning(client);
    }

    /// <summary>For developers: begins an offer's hours anew, whether the player has reached it or not.</summary>
    public void Activate(Client client, string offerId, bool forgetsPurchase)
    {
        if (!Has(offerId)) throw new Refusal($"There is no offer '{offerId}'");
        database.Execute("insert into special_offers values (?1, ?2, ?3, 0) on conflict do update set ends = ?3, bought = bought and not ?4",
            client.Player.Value, offerId, End, forgetsPurchase);
        if (!Running(client.Player).ContainsKey(offerId)) throw new Refusal($"'{offerId}' is bought already");
        SendRunning(client);
    }

    public void Sell(Client client, string offerId)
    {
        if (!Running(client.Player).ContainsKey(offerId)) throw new Refusal($"'{offerId}' is not on offer");
        var offer = rules.offers.Single(offer => offer.id == offerId);
        purchases.Begin(client, new(offer.id, offer.product, offer.productId, ItemText.ReadAll(offer.rewards)));
    }

    void OnPaying(PlayerId player, string offerId)
    {
        var bought = database.Query(
            "select 1 from special_offers where player = ?1 and offer = ?2 and bought", static _ => true, player.Value, offerId);
        if (bought.Count > 0) throw new Refusal("The offer is bought already");
    }

    /// <summary>
    /// From now on no payment for the offer goes to the store. One that is there already, begun on another device, still
    /// brings its goods.
    /// </summary>
    void OnPaid(PlayerId player, string offerId)
    {
        if (!Has(offerId)) return;
        // The offer may not have reached him yet: he has begun to buy it in a game that he gave up for this one.
        database.Execute("insert into special_offers values (?1, ?2, 0, 1) on conflict do update set bought = 1", player.Value, offerId);
        if (clients.Find(player) is { IsLoggedIn: true } client) SendRunning(client);
    }

    void SendRunning(Client client)
    {
        var running = Running(client.Player);
        var offers = rules.offers.Where(offer => running.ContainsKey(offer.id));
        client.Send(new OnSyncOffersCommand { currentOffers = offers.ToDictionary(offer => offer.id, offer => Describe(offer, running[offer.id])) });
    }

    bool IsWorthItsPrice(PlayerId player, SpecialOfferRules.Offer offer) =>
        ItemText.ReadAll(offer.rewards).All(item => chests.IsWorthAPrice(player, item));

    /// <summary>The ends of those that are neither bought nor over. One that began while the clock was ahead lasts no longer than others.</summary>
    Dictionary<string, long> Running(PlayerId player) =>
        database.Query("select offer, ends from special_offers where player = ?1 and not bought",
                row => (Id: row.GetString(0), Ends: Math.Min(row.GetInt64(1), End)), player.Value)
            .Where(offer => offer.Ends > time.GetUtcNow().ToUnixTimeSeconds())
            .ToDictionary();

    ShopSpecialOfferData Describe(SpecialOfferRules.Offer offer, long ends)
    {
        var goods = ItemText.ReadAll(offer.rewards);
        var layout = rules.templates.Clone();
        layout.meta = DescribeLook(offer, goods);
        return new()
        {
            productName = offer.product,
            productId = offer.productId,
            endtime = ends,
            rewards = goods,
            client = new()
            {
                discount = offer.discount,
                isShowWidget = rules.show.isShowWidget,
                isShowFullScreen = rules.show.isShowFullScreen,
                isShowInShop = rules.show.isShowInShop,
                showWeight = rules.show.showWeight,
                popupCooldown = rules.show.popupCooldown,
                layout = layout,
            },
        };
    }

    SpecialOfferMetaData DescribeLook(SpecialOfferRules.Offer offer, ItemData[] goods) => new()
    {
        title = offer.title,
        characterSprite = rules.character,
        widgetCharacterSprite = rules.widgetCharacter,
        bgGradient1 = offer.colours[0],
        bgGradient2 = offer.colours[1],
        roundedGradient1 = offer.colours[2],
        roundedGradient2 = offer.colours[3],
        patternColor = offer.colours[4],
        widgetBgColor = offer.colours[1],
        widgetPatternColor = offer.colours[4],
        rewardsSlots = [.. goods.Select((item, index) => new SpecialOfferMetaData.RewardSlot
        {
            rewardType = item.type,
            rewardItem = item.item!,
            count = item.count,
            isBigSlot = index == 0,
        })],
    };
}
