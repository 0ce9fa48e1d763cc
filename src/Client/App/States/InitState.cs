using Engine;
using Halden.App.ExternalSdks;
using Halden.Common;
using Halden.Match.Starts;
using Halden.Statistics;
using Halden.Ui.MessagePopup;
using Quillfen.Stratum.Logging;
using static Halden.App.ApplicationWatcherService;

namespace Halden.App.States;

/// <summary>The first start.</summary>
public sealed class InitState : BaseInitState
{
    static readonly TimeSpan longestQuestion = TimeSpan.FromSeconds(1);

    [ZInject] readonly MessagePopupPresenter messagePopupPresenter = null!;
    [ZInject] readonly IUniqueAdsIDPermissionBridge permission = null!;

    public override Type[] Transitions => [typeof(RestartState), typeof(MainMenuState), typeof(StartTutorialState), typeof(ResumePvPState)];

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== INIT STATE ===");
        WatchTime("enter init state");
        base.Enter(prevState, args);
    }

    protected override async Task Load(CancellationToken token)
    {
        await splashPresenter.LoadWindow(token);
        ShowProgress(0);
        await ExternalSdkInitializer.PreInit(new UniqueAdsIDPermissionBridge());
        ExternalSdkInitializer.Init();
        statisticController.SendApplicationWatch(StatEventTypeEnum.game_first_connect);
        await WaitCheckIosPermission(token);
        ShowProgress(.4f);

        WatchTime("start connect to kinlay");
        if (!await connectionController.ConnectToKinlay(token)) return;
        WatchTime("end connect to kinlay");
        await CheckApplicationVersion(token);
        ShowProgress(.5f);

        WatchTime("start init services");
        await InitServices(token);
        WatchTime("end init services");

        WatchTime("start connect to backs");
        if (!await connectionController.ConnectToMainServer(token)) return;
        await Synchronize(token);
        ShowProgress(.8f);
        await Finalize(token);
        WatchTime("end finalize");
        WatchComplete();
    }

    /// <summary>The system's question whether the player may be tracked comes after a word of the game's own.</summary>
    async Task WaitCheckIosPermission(CancellationToken token)
    {
        if (!permission.IsQuestionOpen) return;
        await messagePopupPresenter.LoadWindow(token);
        await messagePopupPresenter.ShowAndWait(LocalizationKeys.iosPermissionTitle, LocalizationKeys.iosPermissionMessage, LocalizationKeys.ok, token);
        messagePopupPresenter.CloseWindow();
        await permission.Ask(longestQuestion);
    }
}
