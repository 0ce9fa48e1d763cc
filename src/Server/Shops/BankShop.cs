using Halden.Common;
using Halden.Data;
using Halden.InGameEvents;
using Halden.Shops.Offers;
using Server.Content;
using Server.Events;
using Server.Films;
using Server.Host;
using Server.Payments;
using Server.Players;

namespace Server.Shops;

/// <summary>The shop of the menu: tells players what it has today, and sells it. Prices and goods are never the client's word.</summary>
public sealed class BankShop
{
    const string dailyGroup = "daily";

    readonly Chests chests;
    readonly FilmRequests films;
    readonly Purchases purchases;
    readonly Rewards rewards;
    readonly ShopStore store;
    readonly SpecialOffers specialOffers;
    readonly GameDays days;
    readonly Dictionary<string, OfferRules[]> groups;

    public BankShop(
        CardStore cards, Chests chests, Clients clients, FilmRequests films, Purchases purchases, Rewards rewards, ShopStore store,
        SpecialOffers specialOffers, EventCalendar calendar, GameDays days, GameContent content)
    {
        this.chests = chests;
        this.films = films;
        this.purchases = purchases;
        this.rewards = rewards;
        this.store = store;
        this.specialOffers = specialOffers;
        this.days = days;
        groups = content.Section<Dictionary<string, OfferRules[]>>("shop");
        foreach (var deal in groups[dailyGroup]) deal.timesADay = 1;
        calendar[InGameEventTypeEnum.DailyDeals].AfterStatus += Renew;
        // A new card may be the first that needs the copies in a chest.
        cards.Gained += player =>
        {
            if (clients.Find(player) is { } client) Renew(client);
        };
    }

    /// <summary>The store's sync wipes the daily deals in the client, so theirs always follows.</summary>
    [AtLogin]
    public void Send(Client client)
    {
        client.Send(new OnSyncBankCommand { groups = DescribeLastingGroups(client.Player) });
        SendDeals(client);
    }

    [Answers]
    void Send(ForceSyncBankCommand _, Client client) => Send(client);

    [Answers]
    void Buy(PurchaseOfferCommand command, Client client)
    {
        if (specialOffers.Has(command.offerId))
        {
            specialOffers.Sell(client, command.offerId);
            return;
        }
        var offer = groups.GetValueOrDefault(command.groupId)?.FirstOrDefault(offer => offer.id == command.offerId)
            ?? throw new Refusal($"There is no offer '{command.offerId}' in '{command.groupId}'");
        if (IsSold(client.Player, offer)) throw new Refusal($"'{offer.id}' is sold");
        var goods = GoodsOf(client.Player, command.groupId, offer);
        if (!IsOffered(client.Player, command.groupId, offer))
            throw new Refusal($"The player has no use for '{offer.id}' any more") { Correction = SendDeals };
        foreach (var item in goods) item.source = offer.id;

        if (offer.productId != null) purchases.Begin(client, new(offer.id, offer.product ?? "", offer.productId, goods));
        else if (offer.adAction != null) films.Request(client, offer.adAction, onWatched: () => Deliver(price: []));
        else Deliver(ItemText.ReadAll(offer.price ?? throw new InvalidDataException($"Nothing pays for '{offer.id}'")));

        void Deliver(ItemData[] price) => rewards.Sell(client, price, goods, onPaid: () => Record(client, command.groupId, offer));
    }

    void Record(Client client, string group, OfferRules offer)
    {
        store.AddPurchase(client.Player, days.Today, offer.id);
        if (IsSold(client.Player, offer))
            client.Send(new OnBankUpdateCommand { items = { [group] = [Describe(client.Player, group, offer)] } });
    }

    /// <summary>
    /// Unlike a sync of the store, this also changes a shop that is open. There an offer that comes later stands first on its line,
    /// so all are taken away and come back one by one, the last one first.
    /// </summary>
    void Renew(Client client)
    {
        SendDeals(client);
        client.Send(new OnBankUpdateCommand { removeItemsIds = [.. groups.Values.SelectMany(offers => offers).Select(offer => offer.id)] });
        foreach (string group in groups.Keys)
            foreach (var offer in Describe(client.Player, group).Reverse())
                client.Send(new OnBankUpdateCommand { items = { [group] = [offer] } });
    }

    /// <summary>In place of a deal that is not offered any more another is drawn. What still isn't offered goes, lasting offers too.</summary>
    void SendDeals(Client client)
    {
        var player = client.Player;
        foreach (string deal in WithdrawnOffers(player, dailyGroup)) store.RemoveDeal(player, days.Today, deal);
        string[] withdrawn = [.. groups.Keys.SelectMany(group => WithdrawnOffers(player, group))];
        client.Send(new OnSyncDailyCommand { data = Describe(player, dailyGroup) });
        if (withdrawn.Length > 0) client.Send(new OnBankUpdateCommand { removeItemsIds = withdrawn });
    }

    string[] WithdrawnOffers(PlayerId player, string group) =>
        [.. groups[group].Where(offer => !IsOffered(player, group, offer)).Select(offer => offer.id)];

    /// <summary>False when the player would pay for coins, or his cards don't need all copies of a deal. What he has bought stays.</summary>
    bool IsOffered(PlayerId player, string group, OfferRules offer)
    {
        bool isPaid = offer.price?.Length > 0;
        return IsSold(player, offer) || GoodsOf(player, group, offer)
            .All(item => chests.CanUse(player, item) && (!isPaid || chests.IsWorthAPrice(player, item)));
    }

    bool IsSold(PlayerId player, OfferRules offer) => store.TimesBought(player, days.Today, offer.id) >= offer.timesADay;

    /// <summary>The cards of a deal are drawn when it is first asked for, and stay for the day.</summary>
    ItemData[] GoodsOf(PlayerId player, string group, OfferRules offer)
    {
        int day = days.Today;
        var goods = ItemText.ReadAll(offer.RewardsOn(day));
        if (group != dailyGroup) return goods;
        var deals = store.Deals(player, day);
        if (deals.TryGetValue(offer.id, out var drawn)) return drawn;
        var taken = deals.Values.SelectMany(items => items).Select(item => item.item).ToHashSet();
        drawn = [.. goods.Select(item => chests.DrawCard(player, item, taken))];
        store.SaveDeal(player, day, offer.id, drawn);
        return drawn;
    }

    Dictionary<string, ShopOneOfferData[]> DescribeLastingGroups(PlayerId player) =>
        groups.Keys.Where(group => group != dailyGroup).ToDictionary(group => group, group => Describe(player, group));

    ShopOneOfferData[] Describe(PlayerId player, string group) =>
        [.. groups[group].Where(offer => IsOffered(player, group, offer)).Select(offer => Describe(player, group, offer))];

    ShopOneOfferData Describe(PlayerId player, string group, OfferRules offer) => new()
    {
        id = offer.id,
        name = offer.name,
        icon = offer.icon,
        price = offer.price == null ? null : ItemText.ReadAll(offer.price),
        discount = offer.discount,
        adActionId = offer.adAction,
        product = offer.product,
        productId = offer.productId,
        isSold = IsSold(player, offer),
        rewards = GoodsOf(player, group, offer),
    };
}
