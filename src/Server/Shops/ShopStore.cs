using Halden.Common;
using Halden.Data;
using Server.Content;
using Server.Host;

namespace Server.Shops;

/// <summary>
/// What the bank knows of each player's day: the goods that were drawn for his deals, and what he has bought.
/// A row counts only for the day that it names, so a new day needs no clearing up, whether the server was on or not.
/// </summary>
public sealed class ShopStore
{
    readonly Database database;

    public ShopStore(Database database)
    {
        this.database = database;
        database.Prepare("shop",
            """
            create table shop_deals (
                player integer not null, offer text not null, day integer not null, goods text not null, primary key (player, offer))
            """,
            """
            create table shop_purchases (
                player integer not null, offer text not null, day integer not null, times integer not null, primary key (player, offer))
            """,
            // The days before stay: the computer's clock may come back to them.
            """
            alter table shop_deals rename to last_deals;
            create table shop_deals (
                player integer not null, offer text not null, day integer not null, goods text not null, primary key (player, offer, day));
            insert into shop_deals select * from last_deals;
            drop table last_deals
            """,
            """
            alter table shop_purchases rename to last_purchases;
            create table shop_purchases (
                player integer not null, offer text not null, day integer not null, times integer not null, primary key (player, offer, day));
            insert into shop_purchases select * from last_purchases;
            drop table last_purchases
            """);
    }

    /// <summary>By the ids of the offers.</summary>
    public Dictionary<string, ItemData[]> Deals(PlayerId player, int day) =>
        database.QueryIntact("select offer, goods from shop_deals where player = ?1 and day = ?2",
            row => (row.GetString(0), ItemText.ReadAll(row.GetString(1).Split(','))), player.Value, day).ToDictionary();

    public void SaveDeal(PlayerId player, int day, string offer, ItemData[] goods) =>
        database.Execute("insert or replace into shop_deals values (?1, ?2, ?3, ?4)",
            player.Value, offer, day, string.Join(',', goods.Select(item => $"{item.item} {item.count}")));

    public void RemoveDeal(PlayerId player, int day, string offer) =>
        database.Execute("delete from shop_deals where player = ?1 and offer = ?2 and day = ?3", player.Value, offer, day);

    public int TimesBought(PlayerId player, int day, string offer) =>
        database.Query("select times from shop_purchases where player = ?1 and offer = ?2 and day = ?3",
            row => row.GetInt32(0), player.Value, offer, day).FirstOrDefault();

    public void AddPurchase(PlayerId player, int day, string offer) =>
        database.Execute("insert into shop_purchases values (?1, ?2, ?3, 1) on conflict do update set times = times + 1",
            player.Value, offer, day);
}
