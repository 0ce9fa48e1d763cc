using Engine;
using Halden.Cards.Rewards;
using Halden.Match.Starts;
using Halden.Net;
using Halden.Statistics;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;

namespace Halden.App.States;

/// <summary>Begins anew in the same process: everybody lets the old session go, then the way is that of the first start.</summary>
public sealed class RestartState : BaseInitState
{
    [ZInject] readonly EngineHttpConnection http = null!;
    [ZInject] readonly MarloCheckDomainAvailability domains = null!;
    [ZInject] readonly QvServerFacade metaServer = null!;
    [ZInject] readonly RewardsController rewardsController = null!;

    public override Type[] Transitions => [typeof(RestartState), typeof(MainMenuState), typeof(StartTutorialState), typeof(ResumePvPState)];

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== RESTART STATE ===");
        base.Enter(prevState, args);
    }

    protected override async Task Load(CancellationToken token)
    {
        ShowProgress(0);
        // The computer may have slept, or be in another network by now.
        http.ForgetConnections();
        domains.ForgetSearch();
        statisticController.RegisterRestart();
        statisticController.SendApplicationWatch(StatEventTypeEnum.game_reconnect);
        eventDispatcher.Trigger<OnRestart>();
        await sceneController.ChangeScene("empty", silent: false);
        await Wait.NextFrame(token);
        await CloseLateFatalWindow(token);

        if (!await connectionController.ConnectToKinlay(token)) return;
        await CheckApplicationVersion(token);
        if (metaServer.IsMainConnected) await Disconnect(token);
        // The old connection may have brought rewards since OnRestart.
        rewardsController.Clear();
        if (!await connectionController.ConnectToMainServer(token)) return;
        ShowProgress(.6f);
        await InitServices(token);
        ShowProgress(.5f); // As designed: the bar steps back a little before the wait for the server.
        await Synchronize(token);
        ShowProgress(.75f);
        await Finalize(token);
        // Finalize has sent this too. Whoever evaluates the statistics counts on two for a restart and one for a first start.
        statisticController.SendApplicationWatch(StatEventTypeEnum.session_start_client);
    }

    /// <summary>The fatal window may have been loading when all windows were closed.</summary>
    async Task CloseLateFatalWindow(CancellationToken token)
    {
        await Wait.Until(() => !oopsPresenter.IsLoading, token);
        if (oopsPresenter.IsShown) oopsPresenter.CloseWindow();
    }

    /// <summary>Ends the old connection. Meanwhile the fatal window can't open, since this is no failure.</summary>
    async Task Disconnect(CancellationToken token)
    {
        oopsPresenter.SetRestrict(true);
        try
        {
            await connectionController.Disconnect(token);
        }
        finally
        {
            oopsPresenter.SetRestrict(false);
        }
    }
}
