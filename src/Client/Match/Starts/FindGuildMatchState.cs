/*
 * Waits for an opponent from the guild while the guild pages are blocked for other actions by the
 * match. Load sends no search request itself; it waits until the base class has an opponent, lifts
 * the block, shows the loading window, and opens the scene once the created match is stored.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Guilds.Page;
using Halden.Ui.Load;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>Waits for a member of the guild who takes the challenge up. The player may look around his guild meanwhile.</summary>
public sealed class FindGuildMatchState : BaseFindMatchState
{
    [ZInject] readonly GuildsPresenter guildsPresenter = null!;
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly SceneController sceneController = null!;
    bool enemyFound;

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState), typeof(CancelFindMatchState), typeof(MainMenuState)];

    public override void Exit(State? nextState, object[] args)
    {
        // If the state is left during the wait, Load never reaches its own unblocking, so it is
        // done here. After an opponent was found it has already happened.
        if (!enemyFound) BlockUI(false);
        base.Exit(nextState, args);
    }

    public void BlockUI(bool isBlocked)
    {
        mainPresenter.SetBlockMenuGuild(isBlocked);
        guildsPresenter.SetBlockByMatch(isBlocked);
    }

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== FIND MATCH STATE ===");
        gameService.SetGameMode(GameModeEnum.Guild);
        enemyFound = false;
        BlockUI(true);
        await Wait.Until(() => HasOpponent, token);
        enemyFound = true;
        BlockUI(false);
        await loadPresenter.LoadAndShowWindow(token);
        await Wait.Until(() => gameService.HasMatchInfo, token);
        await sceneController.ChangeScene("game", silent: true);
    }
}
