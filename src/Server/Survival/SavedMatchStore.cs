/*
 * Keeps one unfinished survival match per player in the database, and beside it the cards played
 * in it, so that the battle can be replayed from its recording. Save overwrites the match's row
 * while Add appends a card; Find and Cards read them back. The hash made in the constructor
 * decides on reading whether a stored recording is still usable. Find also judges the end time by
 * the clock, so what it returns can differ from the stored row.
 */
using System.Security.Cryptography;
using System.Text;
using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Server.Content;
using Server.Host;

namespace Server.Survival;

/// <summary>The unfinished survival matches, and the cards that were played in them.</summary>
sealed class SavedMatchStore
{
    /// <summary>
    /// Adding, removing or reordering a name changes the digest, and with it every stored recording
    /// becomes unplayable.
    /// </summary>
    static readonly string[] battleFiles = ["towers", "spells", "pawns", "buffs", "comeback", "maps", "waves", "settings"];

    readonly Database database;
    readonly RegionCatalogue catalogue;
    readonly TimeProvider time;

    public SavedMatchStore(Database database, GameContent content, RegionCatalogue catalogue, TimeProvider time)
    {
        this.database = database;
        this.catalogue = catalogue;
        this.time = time;
        string game = string.Concat(battleFiles.Select(content.Read)) + Assets.Text("BuildNumber");
        Digest = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(game)));
        // Read and Save go by column position, so a new column must come last, as paid_seconds
        // does at index 9. Null there means not claimed yet.
        database.Prepare("saved_matches", """
            create table saved_matches (
                player integer primary key, key text not null, region text not null, deck text not null, digest text not null,
                recording text not null, steps integer not null, end_time integer not null, score text not null)
            """, """
            create table saved_cards (
                player integer not null, step integer not null, card text not null, x integer not null, y integer not null,
                is_spell integer not null, parent integer not null, is_bonus integer not null)
            """,
            "alter table saved_matches add column paid_seconds integer");
    }

    /// <summary>Identifies the battle's rules: a hash of their data files and of the build number.</summary>
    public string Digest { get; }

    /// <summary>
    /// A match that this version of the game can't play again counts as run out, and one in a region that it does not have
    /// as none. One that is claimed is gone, unless the clock was ahead then: the player may go on with it.
    /// </summary>
    public SavedMatch? Find(PlayerId player)
    {
        var saved = database.QueryIntact("select * from saved_matches where player = ?1", Read, player.Value).FirstOrDefault();
        if (saved == null || catalogue.Find(saved.RegionId) is not { } region) return null;
        long now = time.GetUtcNow().ToUnixTimeSeconds();
        // The cap keeps a save from outliving its region's limit when the clock was ahead: with
        // now 1000, SaveSeconds 3600 and a stored end of 9000, the end becomes 4600. Without a
        // recording it is 0, long past.
        long end = saved.Recording != null ? Math.Min(saved.EndTime, now + region.SaveSeconds) : 0;
        return saved.IsPaid && end <= now + Regions.Grace ? null : saved with { EndTime = end };
    }

    public void Save(SavedMatch saved) => database.Execute(
        "insert or replace into saved_matches values (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10)",
        saved.Player.Value, saved.Key, saved.RegionId, saved.DeckName, saved.Digest, JsonConvert.SerializeObject(saved.Recording),
        saved.Steps, saved.EndTime, JsonConvert.SerializeObject(saved.Score), saved.PaidSeconds);

    /// <summary>
    /// The row stays, so a match that goes on is later paid only for the minutes beyond these
    /// seconds.
    /// </summary>
    public void MarkPaid(PlayerId player, int seconds) =>
        database.Execute("update saved_matches set paid_seconds = ?2 where player = ?1", player.Value, seconds);

    public void Add(PlayerId player, RecordedCard recorded)
    {
        var card = recorded.Card;
        database.Execute(
            "insert into saved_cards values (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8)",
            player.Value, recorded.Step, card.Card, card.Cell?.X, card.Cell?.Y, card.IsSpell, card.Parent.Value, card.IsBonus);
    }

    /// <summary>
    /// Several cards can share a step, so the order of insertion, not the step, keeps them as they
    /// were played.
    /// </summary>
    public List<RecordedCard> Cards(PlayerId player) =>
        database.Query("select * from saved_cards where player = ?1 order by rowid", ReadCard, player.Value);

    /// <summary>
    /// Both tables must be cleared: cards are found by player alone, so leftovers would be replayed
    /// into his next match.
    /// </summary>
    public void Delete(PlayerId player)
    {
        database.Execute("delete from saved_matches where player = ?1", player.Value);
        database.Execute("delete from saved_cards where player = ?1", player.Value);
    }

    SavedMatch Read(SqliteDataReader row)
    {
        string digest = row.GetString(4);
        // The digest is compared first, so a recording made under other rules is not even parsed.
        var recording = digest == Digest ? FromJson<Recording>(row, 5) : null;
        return new(row.GetInt64(0), row.GetString(1), row.GetString(2), row.GetString(3), digest, recording)
        {
            Steps = row.GetInt32(6),
            EndTime = row.GetInt64(7),
            Score = FromJson<SiegeScore>(row, 8),
            PaidSeconds = row.IsDBNull(9) ? null : row.GetInt32(9)
        };
    }

    static RecordedCard ReadCard(SqliteDataReader row)
    {
        var cell = new MapCell(row.GetInt32(3), row.GetInt32(4));
        // Read as 64 bits, since an id above 2147483647 does not fit an int.
        var parent = new EntityId((uint)row.GetInt64(6));
        return new(row.GetInt32(1), new(row.GetString(2), cell, IsSpell: row.GetBoolean(5), parent, IsBonus: row.GetBoolean(7)));
    }

    static T FromJson<T>(SqliteDataReader row, int column) => JsonConvert.DeserializeObject<T>(row.GetString(column))!;
}
