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

    /// <summary>Turns chests and copies of a rarity into what the player gets of them; all else stays as it is.</summary>
    public IEnumerable<ItemData> Unpack(PlayerId player, ItemData item) => item.type switch
    {
        RewardTypeEnum.Chest => Enumerable.Repeat(item.item!, item.count).SelectMany(chest => Open(player, chest)),
        RewardTypeEnum.RandomCardExp => Draw(player, Enum.Parse<CardRarityEnum>(item.item!, ignoreCase: true), item.count, item.source),
        _ => [item]
    };

    /// <summary>
    /// Turns copies of a rarity into copies of one card that needs them all, so that a shop can show what it sells. When no
    /// card needs so many, they become coins. All else stays as it is.
    /// </summary>
    /// <param name="taken">Cards that the shop has already; they are drawn only when no other needs so many copies.</param>
    /// <param name="times">How often the shop sells them.</param>
    public ItemData DrawCard(PlayerId player, ItemData item, ICollection<string?> taken, int times = 1)
    {
        var drawn = DrawBest(player, item, taken, times);
        return IsWanted(player, drawn, times) ? drawn : Cash(drawn, drawn.count);
    }

    /// <summary>The same, but only those copies become coins that the drawn card does not need.</summary>
    public ItemData[] DrawPack(PlayerId player, ItemData item, ICollection<string?> taken) =>
        CashSurplus(player, DrawBest(player, item, taken, times: 1));

    /// <summary>Whether a shop may show what it has drawn: the game has it, and its card needs all copies.</summary>
    /// <param name="times">How often the shop sells it.</param>
    public bool IsWanted(PlayerId player, ItemData drawn, int times = 1) => Knows(drawn) && drawn.type switch
    {
        RewardTypeEnum.CardExp => Missing(player, drawn.item!) >= drawn.count * times,
        RewardTypeEnum.RandomCardExp => false, // Older versions stored it when no card needed copies.
        _ => true,
    };

    /// <summary>Copies that their card can't use become coins.</summary>
    public ItemData[] CashSurplus(PlayerId player, ItemData item)
    {
        if (item.type != RewardTypeEnum.CardExp) return [item];
        int used = Math.Clamp(Missing(player, item.item!), 0, item.count);
        if (used == item.count) return [item];
        var coins = Cash(item, item.count - used);
        return used == 0 ? [coins] : [new(new CardId(item.item), used) { source = item.source }, coins];
    }

    /// <summary>False for an item that names what an update has removed.</summary>
    public bool Knows(ItemData item) => item.type switch
    {
        RewardTypeEnum.Unknown => false,
        RewardTypeEnum.Currency => item.currencyItem != CurrencyTypeEnum.Unknown,
        RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock => cards.Knows(item.item!),
        RewardTypeEnum.Chest => chests.ContainsKey(item.item!),
        _ => true,
    };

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

    /// <summary>
    /// Where no card of the rarity needs copies, one of a rarity below is drawn, with as many copies as are worth the same.
    /// </summary>
    ItemData DrawBest(PlayerId player, ItemData item, ICollection<string?> taken, int times)
    {
        if (item.type != RewardTypeEnum.RandomCardExp) return item;
        var promised = Enum.Parse<CardRarityEnum>(item.item!, ignoreCase: true);
        int worth = item.count * rules.coinsForASurplusCard[promised];
        for (var rarity = promised; rarity >= CardRarityEnum.Common; rarity--)
        {
            int copies = worth / rules.coinsForASurplusCard[rarity];
            var best = Wanted(player, rarity)
                .GroupBy(card => (NeedsAll: card.Missing >= copies * times, IsFresh: !taken.Contains(card.Card)))
                .MaxBy(cards => cards.Key);
            if (best != null) return new(new CardId(Pick([.. best], DeckOf(player)).Card), copies);
        }
        return new(CurrencyTypeEnum.Soft, worth);
    }

    ItemData Cash(ItemData copies, int count) =>
        new(CurrencyTypeEnum.Soft, count * rules.coinsForASurplusCard[cards.RarityOf(copies.item!)]) { source = copies.source };

    /// <summary>Copies go to a few of the player's cards that still need some; what nobody needs becomes coins.</summary>
    IEnumerable<ItemData> Draw(PlayerId player, CardRarityEnum rarity, int copies, string source)
    {
        var deck = DeckOf(player);
        var wanted = Wanted(player, rarity);
        for (int kinds = Math.Min(rules.kindsOfCards[rarity], wanted.Count); kinds > 0 && copies > 0; kinds--)
        {
            var card = Pick(wanted, deck);
            wanted.Remove(card);
            int share = Math.Min(card.Missing, (copies + kinds - 1) / kinds);
            copies -= share;
            yield return new(new CardId(card.Card), share) { source = source };
        }
        if (copies > 0) yield return new(CurrencyTypeEnum.Soft, copies * rules.coinsForASurplusCard[rarity]) { source = source };
    }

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

        int Weight(string card) => deck.Contains(card) ? rules.weightOfDeckCards : 1;
    }
}
