/*
 * Runs the first start as one sequence: SDKs, tracking permission, optional choice of a device,
 * first connection, version check, services, main server, sync. The steps shared with a restart
 * come from BaseInitState; those before the first connection are found only here. Each await takes
 * up the work where the last step left it, and leaving the state cancels the token that most of
 * them share. The WatchTime calls in between mark how long the stages take.
 */
using Engine;
using Halden.App.ExternalSdks;
using Halden.Common;
using Halden.Developer;
using Halden.Match.Starts;
using Halden.Statistics;
using Halden.Ui;
using Halden.Ui.MessagePopup;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Logging;
using static Halden.App.ApplicationWatcherService;

namespace Halden.App.States;

/// <summary>The first start.</summary>
public sealed class InitState : BaseInitState
{
    /// <summary>
    /// Given to permission.Ask as its time span, so that the start is not held up by the question.
    /// </summary>
    static readonly TimeSpan longestQuestion = TimeSpan.FromSeconds(1);

    [ZInject] readonly DeviceHelper deviceHelper = null!;
    [ZInject] readonly GuiController guiController = null!;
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
        await ExternalSdkInitializer.PreInit();
        ExternalSdkInitializer.Init();
        statisticController.SendApplicationWatch(StatEventTypeEnum.game_first_connect);
        await WaitCheckIosPermission(token);
        ShowProgress(.4f);
        await CheckCustomDeviceId(token);

        WatchTime("start connect to kinlay");
        // False ends Load without an error: no fatal window opens and no state is switched, so
        // this state stays current until someone else moves on, for example by a restart.
        if (!await connectionController.ConnectToKinlay(token)) return;
        WatchTime("end connect to kinlay");
        await CheckApplicationVersion(token);
        ShowProgress(.5f);

        WatchTime("start init services");
        // Comes before the main server here, whereas RestartState connects first. In both, the
        // services are loaded before Synchronize asks for the player's state.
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

    /// <summary>A developer may sign in as the guest of another device.</summary>
    async Task CheckCustomDeviceId(CancellationToken token)
    {
        // Cleared before the early return, so an earlier choice can't outlive the developer
        // settings that allowed it.
        deviceHelper.TestDeviceId = null;
        if (!settings.chooseDeviceId || !settings.connectionSettings.IsDeveloperMode) return;
        var view = Assetry.InstantiateSync<DebugDeviceChooseView>(DebugDeviceChooseView.Key, guiController.GetRoot(UILayerEnum.Load)!.Object, container);
        try
        {
            view.Fill();
            splashPresenter.ShowProgress(false, 0);
            // The progress bar is hidden while the developer chooses and comes back after the view
            // is gone.
            deviceHelper.TestDeviceId = await view.ChooseDeviceId(token);
        }
        finally
        {
            // Also runs when the choice is cancelled, so the view doesn't stay on the screen after
            // the state is left.
            view.Object.Destroy();
        }
        ShowProgress(.1f);
    }

    /// <summary>The game shows a message of its own before the system asks whether the player may be tracked.</summary>
    async Task WaitCheckIosPermission(CancellationToken token)
    {
        if (!permission.IsQuestionOpen) return;
        await messagePopupPresenter.LoadWindow(token);
        await messagePopupPresenter.ShowAndWait(LocalizationKeys.iosPermissionTitle, LocalizationKeys.iosPermissionMessage, LocalizationKeys.ok, token);
        messagePopupPresenter.CloseWindow();
        await permission.Ask(longestQuestion);
    }
}
