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
    readonly RecurringEvent dailyDeals;
    readonly Dictionary<string, OfferRules[]> groups;

    public BankShop(
        Chests chests, FilmRequests films, Purchases purchases, Rewards rewards, ShopStore store, SpecialOffers specialOffers,
        EventCalendar calendar, GameContent content)
    {
        this.chests = chests;
        this.films = films;
        this.purchases = purchases;
        this.rewards = rewards;
        this.store = store;
        this.specialOffers = specialOffers;
        groups = content.Section<Dictionary<string, OfferRules[]>>("shop");
        foreach (var deal in groups[dailyGroup]) deal.timesADay = 1;
        dailyDeals = calendar[InGameEventTypeEnum.DailyDeals];
        dailyDeals.AfterStatus += BeginDay;
        dailyDeals.SetBack += () => store.BringBackTo(Today);
        rewards.Giving += (client, _) =>
        {
            if (DropUselessDeals(client.Player)) SendDeals(client);
        };
    }

    /// <summary>The day that players were last told of.</summary>
    int Today => dailyDeals.Run.Number;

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
        var (price, goods) = TermsOf(client.Player, command.groupId, offer);
        if (goods.Length == 0) throw new Refusal($"'{offer.id}' has nothing that the player needs");
        foreach (var item in goods) item.source = offer.id;

        if (offer.productId != null) purchases.Begin(client, new(offer.id, offer.product ?? "", offer.productId, goods));
        else if (offer.adAction != null) films.Request(client, offer.adAction, onWatched: () => Deliver(price: []));
        else Deliver(price ?? throw new InvalidDataException($"Nothing pays for '{offer.id}'"));

        void Deliver(ItemData[] price) => rewards.Sell(client, price, goods, onPaid: () => Record(client, command.groupId, offer));
    }

    void Record(Client client, string group, OfferRules offer)
    {
        store.AddPurchase(client.Player, Today, offer.id);
        if (IsSold(client.Player, offer))
            client.Send(new OnBankUpdateCommand { items = { [group] = [Describe(client.Player, group, offer)] } });
    }

    /// <summary>New deals, and what was used up yesterday is there again.</summary>
    void BeginDay(Client client)
    {
        SendDeals(client);
        client.Send(new OnBankUpdateCommand { items = DescribeLastingGroups(client.Player) });
    }

    void SendDeals(Client client)
    {
        DropUselessDeals(client.Player);
        var deals = Describe(client.Player, dailyGroup);
        client.Send(new OnSyncDailyCommand { data = deals });
        string[] missing = [.. groups[dailyGroup].Select(offer => offer.id).Except(deals.Select(deal => deal.id))];
        if (missing.Length > 0) client.Send(new OnBankUpdateCommand { removeItemsIds = missing });
    }

    /// <summary>
    /// Since a deal was drawn, its card may have got the copies elsewhere, or an update may have removed it. The next sync
    /// draws another.
    /// </summary>
    /// <returns>Whether there was any.</returns>
    bool DropUselessDeals(PlayerId player)
    {
        string[] useless =
        [
            .. from deal in store.Deals(player, Today)
               where store.TimesBought(player, Today, deal.Key) == 0 && !deal.Value.All(item => chests.IsWanted(player, item))
               select deal.Key,
        ];
        foreach (string offer in useless) store.RemoveDeal(player, offer);
        return useless.Length > 0;
    }

    /// <summary>
    /// A tile shows one item. So the coins that come beside the copies of a pack are taken off its price; a pack without
    /// copies would only cost, and has no goods then.
    /// </summary>
    (ItemData[]? Price, ItemData[] Goods) TermsOf(PlayerId player, string group, OfferRules offer)
    {
        var price = offer.price == null ? null : ItemText.ReadAll(offer.price);
        var goods = GoodsOf(player, group, offer);
        if (FindCoins(price) is not { } cost || FindCoins(goods) is not { } rest) return (price, goods);
        cost.count = Math.Max(0, cost.count - rest.count);
        return (price, [.. goods.Where(item => item != rest)]);
    }

    static ItemData? FindCoins(ItemData[]? items) => items?.FirstOrDefault(item => item.currencyItem == CurrencyTypeEnum.Soft);

    bool IsSold(PlayerId player, OfferRules offer) => store.TimesBought(player, Today, offer.id) >= offer.timesADay;

    /// <summary>The cards of a deal are drawn when it is first asked for, and stay for the day.</summary>
    ItemData[] GoodsOf(PlayerId player, string group, OfferRules offer)
    {
        int day = Today;
        var goods = ItemText.ReadAll(offer.RewardsOn(day));
        if (group != dailyGroup) return goods;
        var deals = store.Deals(player, day);
        if (deals.TryGetValue(offer.id, out var drawn)) return drawn;
        var taken = deals.Values.SelectMany(items => items).Select(item => item.item).ToHashSet();
        bool isPack = FindCoins(ItemText.ReadAll(offer.price ?? [])) != null;
        drawn = [.. goods.SelectMany(item => isPack ? chests.DrawPack(player, item, taken) : [chests.DrawCard(player, item, taken)])];
        store.SaveDeal(player, day, offer.id, drawn);
        return drawn;
    }

    Dictionary<string, ShopOneOfferData[]> DescribeLastingGroups(PlayerId player) =>
        groups.Keys.Where(group => group != dailyGroup).ToDictionary(group => group, group => Describe(player, group));

    ShopOneOfferData[] Describe(PlayerId player, string group) =>
        [.. groups[group].Select(offer => Describe(player, group, offer)).Where(offer => offer.rewards.Length > 0)];

    ShopOneOfferData Describe(PlayerId player, string group, OfferRules offer)
    {
        var (price, goods) = TermsOf(player, group, offer);
        return new()
        {
            id = offer.id,
            name = offer.name,
            icon = offer.icon,
            price = price,
            discount = offer.discount,
            adActionId = offer.adAction,
            product = offer.product,
            productId = offer.productId,
            isSold = IsSold(player, offer),
            rewards = goods,
        };
    }
}
