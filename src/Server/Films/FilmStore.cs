/*
 * Keeps one row for each player, day and action with the number of films watched; Add raises it
 * and Watched reads a day's counts as a dictionary.
 */
using Halden.Common;
using Server.Host;

namespace Server.Films;

/// <summary>How many films of each action the players have watched on each day.</summary>
public sealed class FilmStore
{
    readonly Database database;

    public FilmStore(Database database)
    {
        this.database = database;
        database.Prepare("films", """
            create table films (
                player integer not null, day integer not null, action text not null, watched integer not null,
                primary key (player, day, action))
            """);
    }

    /// <summary>By action.</summary>
    public Dictionary<string, int> Watched(PlayerId player, int day) =>
        database.Query("select action, watched from films where player = ?1 and day = ?2",
            row => (row.GetString(0), row.GetInt32(1)), player.Value, day).ToDictionary();

    /// <summary>
    /// The day's first film inserts 1; the second hits the primary key, and the update makes it 2.
    /// Before the first, Watched has no entry for the action.
    /// </summary>
    public void Add(PlayerId player, int day, string action) =>
        database.Execute("insert into films values (?1, ?2, ?3, 1) on conflict do update set watched = watched + 1",
            player.Value, day, action);
}
