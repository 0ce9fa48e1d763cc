using Halden.Common;
using Halden.Data;
using Server.Content;
using Server.Host;

namespace Server.Shops;

/// <summary>What the PvP shop knows of each player during one run: his experience, the goods drawn for him, his purchases.</summary>
public sealed class PvpShopStore
{
    readonly Database database;

    public PvpShopStore(Database database)
    {
        this.database = database;
        database.Prepare("pvp_shop",
            "create table pvp_shop_exp (player integer primary key, exp integer not null)",
            """
            create table pvp_shop_goods (
                player integer not null, level integer not null, slot integer not null, reward text not null,
                primary key (player, level, slot))
            """,
            "create table pvp_shop_purchases (player integer not null, level integer not null, slot integer not null, price text not null)");
    }

    public int Exp(PlayerId player) =>
        database.Query("select exp from pvp_shop_exp where player = ?1", row => row.GetInt32(0), player.Value).FirstOrDefault();

    public void AddExp(PlayerId player, int amount) =>
        database.Execute("insert into pvp_shop_exp values (?1, ?2) on conflict do update set exp = exp + ?2", player.Value, amount);

    /// <summary>Those of one level, by their slots.</summary>
    public Dictionary<int, ItemData> Goods(PlayerId player, int level) =>
        database.Query("select slot, reward from pvp_shop_goods where player = ?1 and level = ?2",
            row => (row.GetInt32(0), ItemText.Read(row.GetString(1))), player.Value, level).ToDictionary();

    public void SaveGood(PlayerId player, int level, int slot, ItemData reward) =>
        database.Execute("insert or replace into pvp_shop_goods values (?1, ?2, ?3, ?4)",
            player.Value, level, slot, $"{reward.item} {reward.count}");

    public int TimesBought(PlayerId player, int level, int slot, string priceKey) =>
        database.Query("select count(*) from pvp_shop_purchases where player = ?1 and level = ?2 and slot = ?3 and price = ?4",
            row => row.GetInt32(0), player.Value, level, slot, priceKey).Single();

    public void AddPurchase(PlayerId player, int level, int slot, string priceKey) =>
        database.Execute("insert into pvp_shop_purchases values (?1, ?2, ?3, ?4)", player.Value, level, slot, priceKey);

    public void Clear() => database.Execute("delete from pvp_shop_exp; delete from pvp_shop_goods; delete from pvp_shop_purchases");
}
