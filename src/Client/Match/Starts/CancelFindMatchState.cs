/*
 * Ends a search in one pass through Enter: it tells the server, clears the match and the game, and
 * moves on to the main menu. The command is not awaited, so the menu doesn't depend on the
 * server's answer.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>Takes a search back.</summary>
public sealed class CancelFindMatchState : State
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameService gameService = null!;

    public override Type[] Transitions => [typeof(RestartState), typeof(MainMenuState)];

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== CANCEL FIND MATCH STATE ===");
        commandServer.SendCommandAndForget<CancelFindMatchCommand>();
        gameService.SetMatchMakingInfo(null);
        if (gameService.HasGame) gameService.ResetGameInfo();
        Parent.SwitchState<MainMenuState>();
    }
}
