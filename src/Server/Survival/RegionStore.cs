/*
 * Keeps a row for each player and region, with the best score as JSON and the camp cards parted by
 * spaces. Regions reads a player's rows with All, then calls Add for a region that it didn't get
 * back and Save for one that has changed. Both write the whole row.
 */
using Halden.Common;
using Newtonsoft.Json;
using Server.Host;

namespace Server.Survival;

/// <summary>The players' progress in survival.</summary>
public sealed class RegionStore
{
    readonly Database database;

    public RegionStore(Database database)
    {
        this.database = database;
        database.Prepare("regions", """
            create table regions (
                player integer not null, region text not null, opens_at integer not null, camp_cards text, best text not null,
                primary key (player, region))
            """);
    }

    /// <summary>
    /// Null cards mean a region that is still opening, while an empty text gives an empty array:
    /// open, on a map without camps.
    /// </summary>
    public List<RegionProgress> All(PlayerId player) => database.QueryIntact(
        "select region, opens_at, camp_cards, best from regions where player = ?1",
        row => new RegionProgress(row.GetString(0), row.GetInt64(1))
        {
            CampCards = row.IsDBNull(2) ? null : row.GetString(2).Split(' ', StringSplitOptions.RemoveEmptyEntries),
            Best = JsonConvert.DeserializeObject<SiegeScore>(row.GetString(3))!
        },
        player.Value);

    /// <summary>A row that is there and can't be read is kept under another name.</summary>
    public void Add(PlayerId player, RegionProgress progress)
    {
        // For a new region this matches nothing. Otherwise 'x' becomes 'x unread', in place of any
        // earlier row of that name, or Save would overwrite it.
        database.Execute("update or replace regions set region = region || ' unread' where player = ?1 and region = ?2", player.Value, progress.RegionId);
        Save(player, progress);
    }

    public void Save(PlayerId player, RegionProgress progress) => database.Execute(
        "insert or replace into regions values (?1, ?2, ?3, ?4, ?5)",
        player.Value, progress.RegionId, progress.OpensAt,
        progress.CampCards is { } cards ? string.Join(' ', cards) : null, JsonConvert.SerializeObject(progress.Best));

    public void Delete(PlayerId player, string regionId) =>
        database.Execute("delete from regions where player = ?1 and region = ?2", player.Value, regionId);
}
