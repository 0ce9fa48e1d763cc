using Halden.Common;
using Server.Host;

namespace Server.Players;

/// <summary>What waits for players until they are at home.</summary>
public sealed class Gifts
{
    readonly Database database;

    public Gifts(Database database)
    {
        this.database = database;
        database.Prepare("gifts", "create table gifts (id integer primary key, player integer not null, items text not null)");
    }

    /// <param name="items">In the short form of the rules.</param>
    public void Add(PlayerId player, string[] items) => database.Execute("insert into gifts (player, items) values (?1, ?2)", player.Value, string.Join(',', items));

    /// <summary>Takes out all gifts of a player, the oldest first.</summary>
    public List<string[]> Take(PlayerId player)
    {
        var gifts = database.Query("select items from gifts where player = ?1 order by id", row => row.GetString(0).Split(','), player.Value);
        database.Execute("delete from gifts where player = ?1", player.Value);
        return gifts;
    }
}
