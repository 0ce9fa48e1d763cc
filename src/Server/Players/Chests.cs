using Halden.Cards.Chests;
using Halden.Common;
using Halden.Data;
using Server.Content;

namespace Server.Players;

/// <summary>Draws what lies in chests, and which cards copies are of.</summary>
public sealed class Chests(PlayerStore players, CardStore cards, GameContent content, Random random)
{
    const string source = "chest";

    readonly Dictionary<string, ChestsData> chests = content.Table<ChestsData>("chests");
    readonly ChestRules rules = content.Section<ChestRules>("chests");

    /// <summary>
    /// Opens chests, and draws cards for copies of a rarity. Copies that no card needs become coins; all else stays as it is.
    /// </summary>
    public IEnumerable<ItemData> Unpack(PlayerId player, ItemData item) => item.type switch
    {
        RewardTypeEnum.Chest => Enumerable.Repeat(item.item!, item.count).SelectMany(chest => Open(player, chest)),
        RewardTypeEnum.RandomCardExp => Draw(player, Enum.Parse<CardRarityEnum>(item.item!, ignoreCase: true), item.count, item.source),
        RewardTypeEnum.CardExp => CashSurplus(player, item),
        _ => [item]
    };

    /// <summary>
    /// Turns copies of a rarity into copies of one card that needs them all, so that a shop can show what it sells; all else
    /// stays as it is. Where no card of the rarity needs so many, one of a rarity below is drawn, with as many copies as are
    /// worth the same, and where none does at all, they become coins.
    /// </summary>
    /// <param name="taken">Cards that the shop has already.</param>
    /// <param name="times">How often the shop sells them.</param>
    public ItemData DrawCard(PlayerId player, ItemData item, ICollection<string?> taken, int times = 1)
    {
        if (item.type != RewardTypeEnum.RandomCardExp) return item;
        var promised = Enum.Parse<CardRarityEnum>(item.item!, ignoreCase: true);
        int worth = item.count * CoinsFor(promised);
        for (var rarity = promised; rarity >= CardRarityEnum.Common; rarity--)
        {
            int copies = worth / CoinsFor(rarity);
            var wanted = Wanted(player, rarity).FindAll(card => card.Missing >= copies * times && !taken.Contains(card.Card));
            if (wanted.Count > 0) return new(new CardId(Pick(wanted, DeckOf(player)).Card), copies);
        }
        return new(CurrencyTypeEnum.Soft, worth);
    }

    /// <summary>False for copies of a card that needs fewer than so many, and for what an update has removed.</summary>
    public bool CanUse(PlayerId player, ItemData item) =>
        Knows(item) && (item.type != RewardTypeEnum.CardExp || Missing(player, item.item!) >= item.count);

    /// <summary>
    /// False for what can't be sold: coins, and chests of which the player would get coins in place of the best cards, since he has
    /// none that need them.
    /// </summary>
    public bool IsWorthAPrice(PlayerId player, ItemData item) => item.type switch
    {
        RewardTypeEnum.Currency => item.currencyItem != CurrencyTypeEnum.Soft,
        RewardTypeEnum.Chest => NeedsBestOf(player, item.item!, item.count),
        _ => true,
    };

    /// <summary>False for an item that names what an update has removed.</summary>
    public bool Knows(ItemData item) => item.type switch
    {
        RewardTypeEnum.Unknown => false,
        RewardTypeEnum.Currency => item.currencyItem != CurrencyTypeEnum.Unknown,
        RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock => cards.Knows(item.item!),
        RewardTypeEnum.Chest => chests.ContainsKey(item.item!),
        _ => true,
    };

    bool NeedsBestOf(PlayerId player, string chest, int count)
    {
        var best = chests[chest].GenerateRewards.Where(rule => rule.type == RewardTypeEnum.CardExp).MaxBy(rule => rule.rarity)!;
        return Wanted(player, best.rarity).Sum(card => card.Missing) >= count * best.amount[1];
    }

    IEnumerable<ItemData> Open(PlayerId player, string chest) =>
    [
        new(RewardTypeEnum.ChestStart, 1) { item = chest },
        .. chests[chest].GenerateRewards.SelectMany(rule => Fill(player, rule, random.Next(rule.amount[0], rule.amount[1] + 1))),
        new(RewardTypeEnum.ChestEnd, 1) { item = chest }
    ];

    IEnumerable<ItemData> Fill(PlayerId player, GenerateRewardData rule, int amount) =>
        rule.type == RewardTypeEnum.Currency
            ? [new(rule.currency, amount) { source = source }]
            : Draw(player, rule.rarity, amount, source);

    IEnumerable<ItemData> CashSurplus(PlayerId player, ItemData copies)
    {
        int used = Math.Min(copies.count, Math.Max(0, Missing(player, copies.item!)));
        if (used != 0) yield return new(new CardId(copies.item), used) { source = copies.source };
        if (used < copies.count) yield return Cash(cards.RarityOf(copies.item!), copies.count - used, copies.source);
    }

    /// <summary>Copies go to a few of the player's cards that still need some, or to more if those few don't need them all.</summary>
    IEnumerable<ItemData> Draw(PlayerId player, CardRarityEnum rarity, int copies, string source)
    {
        var deck = DeckOf(player);
        var wanted = Wanted(player, rarity);
        for (int kindsLeft = rules.kindsOfCards[rarity]; copies > 0 && wanted.Count > 0; kindsLeft--)
        {
            int kinds = Math.Clamp(kindsLeft, 1, wanted.Count);
            var card = Pick(wanted, deck);
            wanted.Remove(card);
            int share = Math.Min(card.Missing, (copies + kinds - 1) / kinds);
            copies -= share;
            yield return new(new CardId(card.Card), share) { source = source };
        }
        if (copies > 0) yield return Cash(rarity, copies, source);
    }

    ItemData Cash(CardRarityEnum rarity, int copies, string source) =>
        new(CurrencyTypeEnum.Soft, copies * CoinsFor(rarity)) { source = source };

    /// <summary>At least one, for copies of different rarities are compared by it.</summary>
    int CoinsFor(CardRarityEnum rarity) => Math.Max(1, rules.coinsForASurplusCard[rarity]);

    int Missing(PlayerId player, string card) => cards.MissingCopies(cards.Get(player, card));

    HashSet<string?> DeckOf(PlayerId player) => [.. players.Get(player).LastDeckPvP.Select(card => card.Value)];

    List<(string Card, int Missing)> Wanted(PlayerId player, CardRarityEnum rarity) =>
    [
        .. cards.All(player).Where(card => card.Level > 0 && cards.RarityOf(card.Card) == rarity)
            .Select(card => (card.Card, Missing: cards.MissingCopies(card))).Where(card => card.Missing > 0),
    ];

    (string Card, int Missing) Pick(List<(string Card, int Missing)> wanted, HashSet<string?> deck)
    {
        var lots = wanted.SelectMany(card => Enumerable.Repeat(card, Weight(card.Card))).ToList();
        return lots[random.Next(lots.Count)];

        int Weight(string card) => deck.Contains(card) ? Math.Max(1, rules.weightOfDeckCards) : 1;
    }
}
