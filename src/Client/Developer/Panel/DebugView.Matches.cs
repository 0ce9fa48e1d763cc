/*
 * Holds the actions that start, change or cancel a match. Nearly all take the same path: a guard
 * reports a wrong state to the developer, and otherwise a controller is called, a command is sent,
 * or both. DisableFog stands apart, as it changes only the local scene and sends nothing.
 */
using Engine;
using Halden.App;
using Halden.Combat.Registry;
using Halden.Combat.Views;
using Halden.Developer.Commands;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Logging;

namespace Halden.Developer.Panel;

// The functions that start a match, or change the running one.
public sealed partial class DebugView
{
    const int mostMana = 10;

    [ZInject] readonly GuildController guildController = null!;
    [ZInject] readonly Scenes scenes = null!;

    public void Training(string mapId)
    {
        if (!NeedsMenu()) return;
        if (debugPresenter.IsShown) debugPresenter.CloseWindow();
        globalStateController.StartTraining(mapId);
    }

    public void RunScenario(string scenarioId)
    {
        if (NeedsMenu()) globalStateController.StartMission(scenarioId);
    }

    public void DisableFog()
    {
        // Takes the first fog below the active scene; a missing scene and a scene without fog both
        // end in the else branch.
        if (scenes.Active?.GetBelow<FogBehaviour>().FirstOrDefault() is { } fog) fog.Object.Active = false;
        else EngineConsole.LogError("FogBehaviour not found");
    }

    public void GetManaFromServer()
    {
        if (NeedsMatch()) Send(new PvPGetManaCommand());
    }

    public void SetGodModePve()
    {
        if (Needs(gameService.IsValidGame && IsInSurvival, "This works only in a survival match")) Send(new DebugPvEGodModeCommand());
    }

    public void DestroyNexus(bool isEnemy)
    {
        if (!NeedsMatch()) return;
        var nexus = TheGame.GetClass<EntityService>().GetNexus(isEnemy ? gameService.EnemyId : gameService.PlayerId);
        // The command is built only after Needs has returned true, so the nexus is not null where
        // its id is read.
        if (Needs(nexus != null, "That side has no nexus")) Send(new DebugDestroyEntityCommand(nexus!.EntityId));
    }

    /// <param name="matchTime">The seconds that are left.</param>
    public void SetMatchTime(int matchTime)
    {
        if (!NeedsMatch() || !Needs(gameService.HasTimeLimit, "This match has no time limit")) return;
        // Both sides get the same number of seconds, the local match through GameController and
        // the server through the command.
        TheGame.GetClass<GameController>().ForceSetMatchTime(matchTime);
        Send(new DebugSetRemainMatchTimeCommand(matchTime));
    }

    public void SetOwnMana(int manaValue)
    {
        // Kept within 0 and 10: 25 is sent as 10, and -3 as 0.
        if (NeedsMatch()) Send(new DebugSetManaCommand(Math.Clamp(manaValue, 0, mostMana)));
    }

    public void GuildCreateMatch()
    {
        if (!NeedsMenu()) return;
        globalStateController.StartGuildMatch();
        Send(new GuildCreateMatchCommand());
    }

    public void GuildCancelMatch()
    {
        // Asks for a running search and not for the menu, since the search is what there is to
        // cancel.
        if (Needs(globalStateController.IsFindingGuildMatch, "The player waits for no guild match")) Send(new GuildCancelMatchCommand());
    }

    public void GuildJoinMatch()
    {
        if (NeedsMenu() && Needs(guildController.HasInvitation, "The guild's chat has no invitation")) guildController.JoinMatch();
    }
}
