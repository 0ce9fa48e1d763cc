/*
 * Keeps, for each player, the survival scripts he has reported and whether each is done, in a
 * table of its own. A client can ask for all of them, set one, or clear them together; every
 * request touches only the rows of the player who sent it.
 */
using Halden.Common;
using Halden.Pve;
using Halden.Scenarios.Missions;
using Server.Host;

namespace Server.Missions;

/// <summary>Which scripts of the survival mission a player has seen in his present attempt. They are no flags of lessons.</summary>
sealed class SurvivalScriptFlags
{
    const int mostFlags = 100, longestName = 100;

    readonly Database database;

    public SurvivalScriptFlags(Database database)
    {
        this.database = database;
        database.Prepare("survival_scripts", """
            create table survival_scripts (
                player integer not null, script text not null, is_done integer not null, primary key (player, script))
            """);
    }

    [Answers]
    void Send(GetPveTutorialCommand _, Client client) => client.Send(new OnGetPveTutorialCommand { steps = All(client.Player) });

    [Answers]
    void Set(SetPveTutorialFlagCommand command, Client client)
    {
        // Names have 1 to 100 characters. With 99 flags stored one more is taken; with 100 each
        // call is refused until a reset.
        if (command.stepId.Length is 0 or > longestName || All(client.Player).Count >= mostFlags) throw new Refusal("That can't be remembered");
        database.Execute("insert or replace into survival_scripts values (?1, ?2, ?3)", client.Player.Value, command.stepId, command.value);
    }

    [Answers]
    void Reset(ResetPveTutorialFlagsCommand _, Client client) =>
        database.Execute("delete from survival_scripts where player = ?1", client.Player.Value);

    /// <summary>
    /// Script names are unique for a player through the primary key, so building the dictionary
    /// meets no duplicate.
    /// </summary>
    Dictionary<string, bool> All(PlayerId player) => database
        .Query("select script, is_done from survival_scripts where player = ?1", row => (row.GetString(0), row.GetBoolean(1)), player.Value)
        .ToDictionary();
}
