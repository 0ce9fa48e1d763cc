using Halden.Common;
using Halden.Data;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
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

    public void Add(PlayerId player, ItemData[] items) =>
        database.Execute("insert into gifts (player, items) values (?1, ?2)", player.Value, Write(items.Select(parser.SerializeNested)));

    /// <summary>False when no such gift waits any more.</summary>
    public bool TakeBack(PlayerId player, ItemData[] items) => database.Execute(
        "delete from gifts where id = (select max(id) from gifts where player = ?1 and items = ?2)",
        player.Value, Write(items.Select(parser.SerializeNested))) > 0;

    /// <summary>Takes out the gifts of a player, the oldest first.</summary>
    /// <param name="isKnown">What it turns down stays, for a version of the game that has it again.</param>
    public List<ItemData[]> Take(PlayerId player, Predicate<ItemData> isKnown)
    {
        var gifts = new List<ItemData[]>();
        var stored = database.Query("select id, items from gifts where player = ?1 order by id",
            row => (Id: row.GetInt64(0), Items: row.GetString(1)), player.Value);
        foreach (var (id, text) in stored)
        {
            if (Sort(text, isKnown) is not { } items) continue;
            if (items[true].Any()) gifts.Add([.. items[true].Select(item => parser.ParseData<ItemData>(item)!)]);
            if (items[false].Any()) Keep(id, Write(items[false]));
            else database.Execute("delete from gifts where id = ?1", id);
        }
        return gifts;
    }

    /// <summary>Null for a damaged row, which stays as it is.</summary>
    ILookup<bool, JToken>? Sort(string text, Predicate<ItemData> isKnown)
    {
        try
        {
            return Read(text).ToLookup(item => isKnown(parser.ParseData<ItemData>(item)!));
        }
        catch (Exception failure)
        {
            EngineConsole.LogWarning($"The gift '{text}' can't be read: {failure.Message}");
            return null;
        }
    }

    void Keep(long id, string items)
    {
        EngineConsole.LogWarning($"This version of the game can't give {items}");
        database.Execute("update gifts set items = ?2 where id = ?1", id, items);
    }

    static string Write(IEnumerable<JToken> items) => new JArray(items).ToString(Formatting.None);

    /// <summary>Older versions stored the short form: "soft 100,hard 3".</summary>
    JArray Read(string text) =>
        text.StartsWith('[') ? JArray.Parse(text) : new(ItemText.ReadAll(text.Split(',')).Select(parser.SerializeNested));
}
