/*
 * Announces the level and its players, then moves on to GameInitializedState; the current game
 * must have its level by then.
 */
using Quillfen.Stratum.Logging;

namespace Halden.Match.States;

/// <summary>Lets everybody prepare for the level.</summary>
public sealed class GameInitState : BaseState
{
    protected override Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== Game Init ===");
        var game = gameService.CurrentGame!;
        eventDispatcher.Trigger(new OnGameInit(game.Level!, game.PlayerId, game.PlayerIds));
        Parent.SwitchState<GameInitializedState>();
        return Task.CompletedTask;
    }
}
