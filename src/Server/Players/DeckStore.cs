/*
 * Keeps each player's decks as rows keyed by player and place, the cards being a JSON array of
 * slots in which "" marks an empty one. A client's save passes the checks of the private Save
 * before the public one writes it; the public one checks nothing, so its callers must bring a
 * valid place and slots. Reading blanks the cards that CardStore no longer knows, and a refused
 * save sends the stored decks again as its correction.
 */
using Halden.Common;
using Halden.Data.Decks;
using Newtonsoft.Json;
using Server.Content;
using Server.Host;

namespace Server.Players;

public sealed class DeckStore
{
    const int longestName = 30;

    readonly Database database;
    readonly CardStore cards;
    readonly GameContent content;

    public DeckStore(Database database, CardStore cards, GameContent content)
    {
        this.database = database;
        this.cards = cards;
        this.content = content;
        database.Prepare("decks", """
            create table decks (
                player integer not null, place integer not null, name text not null, cards text not null,
                primary key (player, place))
            """);
    }

    [AtLogin(Stage.Belongings)]
    public void Send(Client client) =>
        client.Send(new OnSyncDeckCommand { data = All(client.Player).ToDictionary(deck => deck.id) });

    /// <summary>
    /// The place, written as text, becomes the deck's id, and the private Save parses it back from
    /// the command's ident.
    /// </summary>
    public List<DeckData> All(PlayerId player) =>
        database.QueryIntact("select place, name, cards from decks where player = ?1 order by place", row => new DeckData
        {
            id = row.GetInt32(0).ToString(),
            name = row.GetString(1),
            cards = [.. ReadSlots(row.GetString(2)).Select(card => new CardId(card))],
        }, player.Value);

    public void Save(PlayerId player, int place, string name, string[] slots) =>
        database.Execute("insert or replace into decks values (?1, ?2, ?3, ?4)",
            player.Value, place, name, JsonConvert.SerializeObject(slots));

    [Answers]
    void Save(SaveDeckCommand command, Session session)
    {
        var rules = content.Rules.newPlayer;
        if (!int.TryParse(command.ident, out int place) || place < 0 || place >= rules.decks)
            throw Refuse($"There is no deck '{command.ident}'");
        // The pattern turns down a null name too, while an empty one passes. The length is that of
        // the starting deck, so unfilled slots must be sent as null or "".
        if (command.name is not { Length: <= longestName } || command.cardIds.Length != rules.deck.Length)
            throw Refuse("That is no deck");
        string[] slots = [.. command.cardIds.Select(card => card ?? "")];
        string[] used = [.. slots.Where(card => card != "")];
        var owned = cards.All(session.Player).Where(card => card.Level > 0).Select(card => card.Card).ToHashSet();
        // Empty slots are left out first, so they may repeat: "a", "", "" passes, but "a", "a", ""
        // has two used cards and one distinct. A card at level 0 does not count as owned.
        if (used.Distinct().Count() != used.Length || !used.All(owned.Contains))
            throw Refuse("A deck holds each card once, and only the player's own");
        Save(session.Player, place, command.name, slots);
    }

    /// <summary>A card that an update has removed leaves its slot empty.</summary>
    IEnumerable<string> ReadSlots(string text) =>
        JsonConvert.DeserializeObject<string[]>(text)!.Select(card => card != "" && cards.Knows(card) ? card : "");

    Refusal Refuse(string reason) => new(reason) { Correction = Send };
}
