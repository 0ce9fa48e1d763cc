using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Ui.Load;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>Waits for a member of the guild who takes the challenge up. The player may look around his guild meanwhile.</summary>
public sealed class FindGuildMatchState : BaseFindMatchState
{
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly SceneController sceneController = null!;
    bool enemyFound;

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState), typeof(CancelFindMatchState), typeof(MainMenuState)];

    public override void Exit(State? nextState, object[] args)
    {
        if (!enemyFound) mainPresenter.SetBlockMenuGuild(false);
        base.Exit(nextState, args);
    }

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== FIND MATCH STATE ===");
        gameService.SetGameMode(GameModeEnum.Guild);
        enemyFound = false;
        mainPresenter.SetBlockMenuGuild(true);
        await Wait.Until(() => HasOpponent, token);
        enemyFound = true;
        mainPresenter.SetBlockMenuGuild(false);
        await loadPresenter.LoadAndShowWindow(token);
        await Wait.Until(() => gameService.HasMatchInfo, token);
        await sceneController.ChangeScene("game", silent: true);
    }
}
