using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Microsoft.Data.Sqlite;
using Quillfen.Stratum.Logging;
using Server.Content;
using Server.Host;

namespace Server.Players;

public sealed class CardStore
{
    readonly Database database;
    readonly CardLevelPriceData prices;
    readonly Dictionary<string, CardRarityEnum> rarities;
    readonly HashSet<string> missed = [];

    public CardStore(Database database, GameContent content)
    {
        this.database = database;
        database.Prepare("cards", """
            create table cards (
                player integer not null, card text not null, level integer not null, exp integer not null, open integer not null,
                primary key (player, card))
            """);
        prices = content.Record<CardLevelPriceData>("card_prices");
        rarities = content.Table<CardData>("towers").Values.Where(card => !card.notPlayable).Select(card => (card.id, card.rarity))
            .Concat(content.Table<SpellData>("spells").Values.Select(card => (card.id, card.rarity)))
            .ToDictionary(card => card.id.Value!, card => card.rarity);
    }

    /// <summary>Raised when a player has got the first copy of a card.</summary>
    public event Action<PlayerId>? Gained;

    [AtLogin(Stage.Belongings)]
    public void Send(Client client) =>
        client.Send(new OnSyncCardsCommand { data = All(client.Player).ToDictionary(card => card.Card, Describe) });

    [Answers]
    void Send(ForceSyncCardsCommand _, Client client) => Send(client);

    /// <summary>All cards of the game, those that the player does not own too.</summary>
    public IEnumerable<OwnedCard> All(PlayerId player)
    {
        var owned = database.Query("select card, level, exp, open from cards where player = ?1", Read, player.Value)
            .ToDictionary(card => card.Card);
        return rarities.Keys.Select(card => owned.GetValueOrDefault(card) ?? new(card, 0, 0, false));
    }

    public OwnedCard Get(PlayerId player, string card) =>
        All(player).FirstOrDefault(owned => owned.Card == card) ?? throw new Refusal($"There is no card '{card}'");

    public void Save(PlayerId player, OwnedCard card) =>
        database.Execute("insert or replace into cards values (?1, ?2, ?3, ?4, ?5)",
            player.Value, card.Card, card.Level, card.Exp, card.IsOpen);

    /// <summary>The first copy brings the card's first level.</summary>
    public void AddCopies(PlayerId player, string card, int count)
    {
        var owned = Get(player, card);
        Save(player, owned with { Level = Math.Max(owned.Level, prices.startLevels[rarities[card]]), Exp = owned.Exp + count });
        if (owned.Level == 0) Gained?.Invoke(player);
    }

    /// <summary>Refuses what the player does not have.</summary>
    public void TakeCopies(PlayerId player, string card, int count)
    {
        var owned = Get(player, card);
        if (count < 0 || owned.Exp < count) throw new Refusal($"There is not enough {card}");
        Save(player, owned with { Exp = owned.Exp - count });
    }

    public void RaiseLevel(PlayerId player, string card)
    {
        var owned = Get(player, card);
        Save(player, owned with { Level = owned.Level + 1 });
    }

    public void Open(PlayerId player, string card) => Save(player, Get(player, card) with { IsOpen = true });

    /// <summary>False for a card that an update has removed. Rows may still name it, and keep it for a version that has it again.</summary>
    public bool Knows(string card)
    {
        if (rarities.ContainsKey(card)) return true;
        if (missed.Add(card)) EngineConsole.LogWarning($"The card '{card}' is left out: this version of the game does not have it");
        return false;
    }

    public CardRarityEnum RarityOf(string card) => rarities[card];

    /// <summary>How many copies the card can still use on its way to the last level.</summary>
    public int MissingCopies(OwnedCard card)
    {
        var levelsAhead = prices.levelUps[rarities[card.Card]].Where(level => level.Key > card.Level);
        var copies = levelsAhead.SelectMany(level => level.Value.price).Where(item => item.type == RewardTypeEnum.CardExp);
        return copies.Sum(item => item.count) - card.Exp;
    }

    /// <summary>What the next level costs and brings; nothing after the last one.</summary>
    public LevelUpData? NextLevel(OwnedCard card) => prices.levelUps[rarities[card.Card]].GetValueOrDefault(card.Level + 1);

    static OwnedCard Read(SqliteDataReader row) => new(row.GetString(0), row.GetInt32(1), row.GetInt32(2), row.GetBoolean(3));
    static OnSyncCardsCommand.CardData Describe(OwnedCard card) => new() { level = card.Level, exp = card.Exp, locked = !card.IsOpen };
}
