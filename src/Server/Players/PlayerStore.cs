/*
 * Holds one row per player and turns it into a Player and back. Find gives null for a missing row
 * where Get refuses, and Save writes the whole row, so a change means reading the player, altering
 * the object and saving it. A second table lists the ids given up when accounts move; their
 * profiles stay readable by id, and only FindByRating leaves them out. Its range includes the
 * lower bound and excludes the upper.
 */
using Halden.Common;
using Microsoft.Data.Sqlite;
using Server.Accounts;
using Server.Host;

namespace Server.Players;

/// <summary>The players' profiles. What a feature keeps about a player goes into a table of that feature.</summary>
public sealed class PlayerStore
{
    readonly Database database;

    public PlayerStore(Database database, AccountStore accounts)
    {
        this.database = database;
        database.Prepare("players", """
            create table players (
                id integer primary key, nickname text not null,
                rating integer not null, max_rating integer not null, fallproof_rating integer not null,
                exp integer not null, level integer not null, biome text not null,
                last_deck_pvp text not null, last_deck_pve text not null,
                wins integer not null, losses integer not null, draws integer not null)
            """);
        database.Prepare("given_up_players", "create table given_up_players (id integer primary key)");
        // "or ignore" lets the same id be given up twice without breaking the primary key.
        accounts.Moved += (givenUp, _) => database.Execute("insert or ignore into given_up_players values (?1)", givenUp.Value);
    }

    /// <summary>Null for somebody who has never played.</summary>
    public Player? Find(PlayerId id) => database.Query("select * from players where id = ?1", Read, id.Value).FirstOrDefault();

    public Player Get(PlayerId id) => Find(id) ?? throw new Refusal($"There is no player {id}");

    /// <summary>The best first: by rating, then by wins, then the older player. Games given up in a merge do not count.</summary>
    public List<Player> FindByRating(int from, int below) => database.Query("""
        select * from players where rating >= ?1 and rating < ?2 and id not in (select id from given_up_players)
        order by rating desc, wins desc, id
        """, Read, from, below);

    /// <summary>
    /// The values go in by position, so their order must match the columns of the table. A new
    /// column has to be added there, here and in Read. An existing row is replaced entirely, which
    /// means that an outdated Player overwrites newer values.
    /// </summary>
    public void Save(Player player) => database.Execute(
        "insert or replace into players values (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10, ?11, ?12, ?13)",
        player.Id.Value, player.Nickname, player.Rating, player.MaxRating, player.FallproofRating, player.Exp, player.Level, player.Biome,
        Write(player.LastDeckPvP), Write(player.LastDeckPvE), player.Wins, player.Losses, player.Draws);

    /// <summary>
    /// The indexes follow the column order of the table, since the queries select *.
    /// </summary>
    static Player Read(SqliteDataReader row) => new(row.GetInt64(0))
    {
        Nickname = row.GetString(1),
        Rating = row.GetInt32(2),
        MaxRating = row.GetInt32(3),
        FallproofRating = row.GetInt32(4),
        Exp = row.GetInt32(5),
        Level = row.GetInt32(6),
        Biome = row.GetString(7),
        LastDeckPvP = ReadDeck(row.GetString(8)),
        LastDeckPvE = ReadDeck(row.GetString(9)),
        Wins = row.GetInt64(10),
        Losses = row.GetInt64(11),
        Draws = row.GetInt64(12),
    };

    /// <summary>
    /// Two cards become "archer|3 knight|1". The space separates them, so a card's name must not
    /// contain one.
    /// </summary>
    static string Write(CardId[] deck) => string.Join(' ', deck.Select(card => $"{card.Value}|{card.Level}"));
    /// <summary>
    /// Dropping empty entries turns the "" of an empty deck into no cards instead of one nameless
    /// card.
    /// </summary>
    static CardId[] ReadDeck(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(card => new CardId(card))];
}
