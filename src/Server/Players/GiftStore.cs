using Halden.Common;
using Halden.Data;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Content;
using Server.Host;

namespace Server.Players;

/// <summary>The gifts that wait for players until they are at home. Features reach it through <see cref="Rewards"/>.</summary>
public sealed class GiftStore
{
    readonly Database database;
    readonly DataParser parser;

    public GiftStore(Database database, DataParser parser)
    {
        this.database = database;
        this.parser = parser;
        database.Prepare("gifts", "create table gifts (id integer primary key, player integer not null, items text not null)");
    }

    public void Add(PlayerId player, ItemData[] items)
    {
        string text = new JArray(items.Select(item => parser.SerializeNested(item))).ToString(Formatting.None);
        database.Execute("insert into gifts (player, items) values (?1, ?2)", player.Value, text);
    }

    /// <summary>Takes out all gifts of a player, the oldest first.</summary>
    public List<ItemData[]> Take(PlayerId player)
    {
        var gifts = database.Query("select items from gifts where player = ?1 order by id", row => Read(row.GetString(0)), player.Value);
        database.Execute("delete from gifts where player = ?1", player.Value);
        return gifts;
    }

    /// <summary>Older versions stored the short form: "soft 100,hard 3".</summary>
    ItemData[] Read(string text) =>
        text.StartsWith('[') ? [.. parser.ParseList<ItemData>(text).Select(item => item!)] : ItemText.ReadAll(text.Split(','));
}
