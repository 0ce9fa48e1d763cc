/*
 * Stores yes-or-no values per player under a section and a key. The client gets all of them at
 * login, grouped by section, and sends single changes, which the private Save checks before Set
 * writes them. Set itself checks neither names nor number.
 */
using Halden.Common;
using Halden.Data.Flags;
using Server.Host;

namespace Server.Players;

/// <summary>The players' flags: what their clients want remembered as yes or no, such as finished lessons.</summary>
public sealed class FlagStore
{
    const int mostFlags = 1000, longestName = 100;

    readonly Database database;

    public FlagStore(Database database)
    {
        this.database = database;
        database.Prepare("flags", """
            create table flags (
                player integer not null, section text not null, key text not null, value integer not null,
                primary key (player, section, key))
            """);
    }

    /// <summary>
    /// The dictionaries can't meet a duplicate key, because the primary key allows one row per
    /// player, section and key.
    /// </summary>
    [AtLogin(Stage.Belongings)]
    public void Send(Client client) => client.Send(new OnSyncFlagsCommand
    {
        data = All(client.Player).GroupBy(flag => flag.Section)
            .ToDictionary(section => section.Key, section => section.ToDictionary(flag => flag.Key, flag => flag.Value)),
    });

    public List<(string Section, string Key, bool Value)> All(PlayerId player) =>
        database.Query("select section, key, value from flags where player = ?1",
            row => (row.GetString(0), row.GetString(1), row.GetBoolean(2)), player.Value);

    /// <summary>The client learns of it at its next login.</summary>
    public void Set(PlayerId player, string section, string key, bool value) =>
        database.Execute("insert or replace into flags values (?1, ?2, ?3, ?4)", player.Value, section, key, value);

    [Answers]
    void Save(SaveFlagCommand command, Client client)
    {
        // A null ident or section fails the pattern as well. The section may be empty, the ident
        // may not.
        bool isWellNamed = command is { ident.Length: > 0 and <= longestName, section.Length: <= longestName };
        // The limit counts a player's flags over all sections together.
        if (!isWellNamed || All(client.Player).Count >= mostFlags) throw new Refusal("That can't be remembered");
        Set(client.Player, command.section, command.ident, command.value);
    }
}
