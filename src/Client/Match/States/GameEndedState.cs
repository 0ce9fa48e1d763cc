/*
 * Announces the result on entry and clears the match away on exit. Between the two it only listens
 * for OnRestart, which decides whether Exit loads the main menu. An immediate end starts the reset
 * of the game at once.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Common;
using Quillfen.Stratum.Logging;

namespace Halden.Match.States;

/// <summary>The results are shown. Whoever closes them ends the match's states, and this one then leads to the menu.</summary>
public sealed class GameEndedState : BaseState
{
    [ZInject] readonly GlobalStateController globalStateController = null!;

    long gameId;
    bool isRestart;

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== Game Ended ===");
        var winner = (PlayerId)args[0];
        bool immediate = (bool)args[1];
        // Exit compares this id with the current game: if 7 ended and 8 is current, nothing is
        // cleared. With no current game the clearing still runs.
        gameId = gameService.CurrentGame!.GameId;
        isRestart = false;
        eventDispatcher.Subscribe<OnRestart>(OnRestart);
        eventDispatcher.Trigger(new OnGameEnded(gameService.GetResult(winner), winner, immediate));
        if (immediate) gameController.ResetGame(immediate: false).Forget();
    }

    public override void Exit(State? nextState, object[] args)
    {
        eventDispatcher.Unsubscribe<OnRestart>(OnRestart);
        // The next match may have begun already.
        if (gameService.CurrentGame is { } game && game.GameId != gameId) return;
        eventDispatcher.Trigger<OnGameClear>();
        gameService.ResetGameInfo();
        if (isRestart) EngineConsole.Log("Is restart. Don't load main menu");
        else globalStateController.LoadMainMenu();
    }

    void OnRestart() => isRestart = true;
}
