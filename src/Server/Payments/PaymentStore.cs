using Halden.Common;
using Halden.Data;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Accounts;
using Server.Host;

namespace Server.Payments;

/// <summary>All purchases for money that were ever begun.</summary>
public sealed class PaymentStore
{
    readonly Database database;
    readonly DataParser parser;

    public PaymentStore(Database database, DataParser parser, AccountStore accounts)
    {
        this.database = database;
        this.parser = parser;
        database.Prepare("payments", """
            create table payments (
                id integer primary key autoincrement, player integer not null, offer text not null, product text not null,
                goods text not null, paid_by text unique)
            """);
        accounts.Moved += FollowMerge;
    }

    /// <summary>The goods are stored with the offer as their source, by which the client knows what was bought for money.</summary>
    public int Add(PlayerId player, Order order)
    {
        var goods = new JArray(order.Goods.Select(item => parser.SerializeNested(item)));
        foreach (var item in goods) item["source"] = order.OfferId;
        return database.Query("insert into payments (player, offer, product, goods) values (?1, ?2, ?3, ?4) returning id",
            row => row.GetInt32(0), player.Value, order.OfferId, order.ProductId, goods.ToString(Formatting.None)).Single();
    }

    public Payment? Find(int? id) =>
        database.Query("select id, player, offer, product, goods, paid_by from payments where id = ?1", Read, id).SingleOrDefault();

    /// <summary>Whether a purchase has paid anything.</summary>
    /// <param name="orderId">The store's.</param>
    public bool IsSpent(string orderId) => database.Query("select 1 from payments where paid_by = ?1", _ => true, orderId).Count > 0;

    public void MarkPaid(int id, string orderId) => database.Execute("update payments set paid_by = ?2 where id = ?1", id, orderId);

    /// <summary>Who gives up a game plays the other one from now on, and finds there what he has yet to pay for.</summary>
    void FollowMerge(PlayerId givenUp, PlayerId kept) =>
        database.Execute("update payments set player = ?2 where player = ?1 and paid_by is null", givenUp.Value, kept.Value);

    Payment Read(SqliteDataReader row)
    {
        ItemData[] goods = [.. parser.ParseList<ItemData>(row.GetString(4)).Select(item => item!)];
        return new(row.GetInt32(0), row.GetInt64(1), row.GetString(2), row.GetString(3), goods, row.IsDBNull(5) ? null : row.GetString(5));
    }
}
