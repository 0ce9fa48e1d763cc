/*
 * Loads the battle scene again behind the loading window and returns to GameState when the game
 * reports its start. OnGameClear goes out before the scene changes, so that listeners can drop the
 * old battle first.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Ui.Load;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>Opens the scene of a battle anew.</summary>
public sealed class LoadGameState : FlowState
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly SceneController sceneController = null!;

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState)];
    protected override string Area => "load game state";

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== LOAD GAME STATE ===");
        // The wait is set up before the scene changes, because the event may come while it loads
        // and a later wait would miss it.
        var started = eventDispatcher.WaitTrigger<OnGameStarted>(token);
        await loadPresenter.LoadAndShowWindow(token);
        eventDispatcher.Trigger<OnGameClear>();
        await sceneController.ChangeScene("game", silent: false);
        await started;
        Parent.SwitchState<GameState>();
    }
}
