/*
 * Keeps the PvP shop's state for the current run in three SQLite tables whose rows carry no run
 * number. When a run ends, PutAside moves those rows into the matching "_before" tables under its
 * number, and BringBack moves them out again if that run reopens. AddCashed and TakeCashed keep a
 * separate record of badges turned into coins, so that PvpShop can reverse the exchange.
 */
using Halden.Common;
using Halden.Data;
using Server.Content;
using Server.Host;

namespace Server.Shops;

/// <summary>What the PvP shop knows of each player during one run: his experience, the goods drawn for him, his purchases.</summary>
public sealed class PvpShopStore
{
    /// <summary>Of each table. Another one, "…_before", keeps what belongs to runs that are over, under their numbers.</summary>
    static readonly Dictionary<string, string> columnsOf = new()
    {
        ["pvp_shop_exp"] = "player, exp",
        ["pvp_shop_goods"] = "player, level, slot, reward",
        ["pvp_shop_purchases"] = "player, level, slot, price",
    };

    readonly Database database;

    public PvpShopStore(Database database)
    {
        this.database = database;
        // The inserts below fill columns by position, so the order here must match columnsOf, with
        // run first in the "_before" tables.
        database.Prepare("pvp_shop",
            "create table pvp_shop_exp (player integer primary key, exp integer not null)",
            """
            create table pvp_shop_goods (
                player integer not null, level integer not null, slot integer not null, reward text not null,
                primary key (player, level, slot))
            """,
            "create table pvp_shop_purchases (player integer not null, level integer not null, slot integer not null, price text not null)",
            """
            create table pvp_shop_exp_before (run integer not null, player, exp);
            create table pvp_shop_goods_before (run integer not null, player, level, slot, reward);
            create table pvp_shop_purchases_before (run integer not null, player, level, slot, price)
            """,
            "create table pvp_shop_cashed (run integer not null, player integer not null, badges integer not null, primary key (run, player))");
    }

    /// <summary>
    /// A player without a row has 0.
    /// </summary>
    public int Exp(PlayerId player) =>
        database.Query("select exp from pvp_shop_exp where player = ?1", row => row.GetInt32(0), player.Value).FirstOrDefault();

    /// <summary>
    /// The first call inserts the amount, later ones add to it. It may be negative: PvpShop.SetExp
    /// goes from 500 to 200 by adding -300.
    /// </summary>
    public void AddExp(PlayerId player, int amount) =>
        database.Execute("insert into pvp_shop_exp values (?1, ?2) on conflict do update set exp = exp + ?2", player.Value, amount);

    /// <summary>Those of one level, by their slots.</summary>
    public Dictionary<int, ItemData> Goods(PlayerId player, int level) =>
        database.QueryIntact("select slot, reward from pvp_shop_goods where player = ?1 and level = ?2",
            row => (row.GetInt32(0), ItemText.Read(row.GetString(1))), player.Value, level).ToDictionary();

    /// <summary>
    /// Replaces what was drawn for the slot before. The text "item count" is what Goods reads back
    /// through ItemText.
    /// </summary>
    public void SaveGood(PlayerId player, int level, int slot, ItemData reward) =>
        database.Execute("insert or replace into pvp_shop_goods values (?1, ?2, ?3, ?4)",
            player.Value, level, slot, $"{reward.item} {reward.count}");

    /// <summary>
    /// PvpShop uses the count as the index of the next price step, so after two purchases with one
    /// key the third price applies.
    /// </summary>
    public int TimesBought(PlayerId player, int level, int slot, string priceKey) =>
        database.Query("select count(*) from pvp_shop_purchases where player = ?1 and level = ?2 and slot = ?3 and price = ?4",
            row => row.GetInt32(0), player.Value, level, slot, priceKey).Single();

    /// <summary>
    /// The table has no key, so equal purchases stay separate rows and are counted one by one.
    /// </summary>
    public void AddPurchase(PlayerId player, int level, int slot, string priceKey) =>
        database.Execute("insert into pvp_shop_purchases values (?1, ?2, ?3, ?4)", player.Value, level, slot, priceKey);

    /// <summary>A run is over. The next one begins from nothing.</summary>
    public void PutAside(int run)
    {
        // The copy must come before the delete, which empties the whole table for all players.
        foreach (var (table, columns) in columnsOf)
            database.Execute($"insert into {table}_before select ?1, {columns} from {table}; delete from {table}", run);
    }

    /// <summary>A run that was over goes on.</summary>
    public void BringBack(int run)
    {
        // Experience or a good that already has a live row keeps it, and the stored one is
        // dropped. For a run with nothing put aside this changes nothing.
        foreach (var (table, columns) in columnsOf)
            database.Execute($"""
                insert or ignore into {table} select {columns} from {table}_before where run = ?1;
                delete from {table}_before where run = ?1
                """, run);
    }

    /// <summary>Remembers the badges that became coins at the end of a run.</summary>
    public void AddCashed(int run, PlayerId player, int badges) =>
        database.Execute("insert or replace into pvp_shop_cashed values (?1, ?2, ?3)", run, player.Value, badges);

    /// <summary>
    /// Reads and deletes in one statement, so a second call for the same run returns an empty list
    /// and no badges come back twice.
    /// </summary>
    public List<(PlayerId Player, int Badges)> TakeCashed(int run) =>
        database.Query("delete from pvp_shop_cashed where run = ?1 returning player, badges",
            row => (new PlayerId(row.GetInt64(0)), row.GetInt32(1)), run);
}
