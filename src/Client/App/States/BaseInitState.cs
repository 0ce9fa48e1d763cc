/*
 * Takes the game from the splash through loading the services and signing in to the menu, a
 * mission or an unfinished match. InitState and RestartState derive from it and call its steps
 * from their own Load, each in its own order, but both check the version first and end with
 * Synchronize and Finalize. Enter and Exit frame that run: the handler, the scroll lock and the
 * loading flag set by one are taken back by the other. Synced links the server's answer to the
 * waiting code: Enter clears it, OnSyncEnd sets it, Synchronize waits for it. Failures go up to
 * FlowState, which opens the fatal window.
 */
using System.Diagnostics;
using Engine;
using Halden.App.ExternalSdks;
using Halden.Common;
using Halden.Data.Sync;
using Halden.Match.Starts;
using Halden.Net;
using Halden.Scenarios;
using Halden.Shops.OfferPopup;
using Halden.Statistics;
using Halden.Ui.HardUpdate;
using Halden.Ui.Main;
using Halden.Ui.Splash;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using static Halden.Ui.HardUpdate.HardUpdatePresenter;

namespace Halden.App.States;

/// <summary>What the first start and every restart have in common: from the sign-in to the menu, under the splash.</summary>
public abstract class BaseInitState : FlowState
{
    /// <summary>
    /// In seconds. A service that takes 1.2 is logged, one that takes exactly 1 is not.
    /// </summary>
    const double slowService = 1;

    [ZInject] protected readonly QvCommandServer commandServer = null!;
    [ZInject] protected readonly Scope container = null!;
    [ZInject] readonly CommandErrorHandler errors = null!;
    [ZInject] protected readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] protected readonly HardUpdatePresenter hardUpdatePresenter = null!;
    [ZInject] protected readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly OfferPopupPresenter offerPopupPresenter = null!;
    [ZInject] readonly PvpService pvpService = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    [ZInject] protected readonly SceneController sceneController = null!;
    [ZInject] protected readonly SplashPresenter splashPresenter = null!;
    [ZInject] protected readonly StaticFileController staticFileController = null!;
    [ZInject] protected readonly StatisticController statisticController = null!;
    [ZInject] protected readonly GameSettings settings = null!;
    [ZInject] protected readonly ConnectionController connectionController = null!;

    /// <summary>The player's state has arrived, and no start or restart has begun since.</summary>
    [field: ThreadStatic] public static bool Synced { get; private set; }

    protected override string Area => "init state";

    /// <summary>
    /// The base call has to stay last: it starts Load, which runs at once up to its first
    /// unfinished await. By then Synced must be cleared and the handler registered, or the end of
    /// an old sync could pass for the new one.
    /// </summary>
    public override void Enter(State? prevState, object[] args)
    {
        Synced = false;
        Loop.Current.IsLoading = true;
        pvpService.ResetPvpMatch();
        commandServer.RegisterHandler<OnSyncEndCommand>(OnSyncEnd);
        mainPresenter.LockScroll(this, true);
        base.Enter(prevState, args);
    }

    /// <summary>
    /// The base call cancels the token first, so the work is told to stop before its handler and
    /// locks are taken away.
    /// </summary>
    public override void Exit(State? nextState, object[] args)
    {
        base.Exit(nextState, args);
        Loop.Current.IsLoading = false;
        commandServer.UnregisterHandler<OnSyncEndCommand>(OnSyncEnd);
        mainPresenter.LockScroll(this, false);
    }

    protected void ShowProgress(float progress) => splashPresenter.ShowProgress(true, progress);

    /// <summary>Keeps out a program that is too old.</summary>
    protected async Task CheckApplicationVersion(CancellationToken token)
    {
        var verdict = IsShowWindow(Engine.App.Version, settings.ProjectData?.client_min_version, settings.ProjectData?.client_last_version);
        if (verdict == HardUpdateResult.DontShow) return;
        await hardUpdatePresenter.LoadAndShowWindow(verdict, token);
        // The start waits here as long as the window is open; only closing it or leaving the state
        // ends the wait.
        await Wait.Until(() => !hardUpdatePresenter.IsShown, token);
    }

    /// <summary>Brings the data files up to date, then prepares all services side by side.</summary>
    protected async Task InitServices(CancellationToken token)
    {
        await staticFileController.LoadFrom(connectionController.staticHost, token);
        statisticController.SendApplicationWatch(StatEventTypeEnum.services_start);
        IService[] services = [.. Helper.GetTypes<IService>().Select(type => (IService)container.Get(type))];
        EngineConsole.Log($"Load {services.Length} services...");
        try
        {
            // All loads are started before any is awaited, so no service may count on another
            // being ready. One failure doesn't cut the others short: WhenAll ends only when every
            // load has ended, then throws.
            await Task.WhenAll(services.Select(service => LoadService(service, token)));
        }
        catch (Exception) when (!token.IsCancellationRequested)
        {
            // Leaving the state cancels the token, and the filter above lets that pass without
            // counting it as a failure. A real error is reported, the files are forgotten, and the
            // error goes on to FlowState.
            statisticController.SendApplicationWatch(StatEventTypeEnum.services_failed);
            staticFileController.ForgetFiles();
            throw;
        }
        statisticController.SendApplicationWatch(StatEventTypeEnum.services_success);
        EngineConsole.Log("Services loaded!");
        // Only the first call counts; that is a restart's when the first start has failed before.
        ExternalSdkInitializer.InitNotifications();
    }

    /// <summary>Asks for the player's state and waits until all of it has come.</summary>
    /// <exception cref="InvalidOperationException">The server has refused.</exception>
    protected async Task Synchronize(CancellationToken token)
    {
        bool isRefused = false;
        // Listens before the command is sent, so that a quick refusal is not missed.
        errors.Received += OnError;
        try
        {
            EngineConsole.Log("Send start game command");
            await commandServer.SendCommandAndForget<StartGameCommand>(token);
            // Without the second condition a refused sign-in would wait for ever, since no sync
            // end would follow.
            await Wait.Until(() => Synced || isRefused, token);
        }
        finally
        {
            errors.Received -= OnError;
        }
        if (isRefused) throw new InvalidOperationException("The server has refused the sign-in");

        // A refusal sticks: a later error about some other command gives false, and true |= false
        // stays true.
        void OnError(OnErrorMessageCommand error) => isRefused |= error.Refuses(typeof(StartGameCommand));
    }

    /// <summary>Loads the menu, then enters the state in which the player goes on: the menu, a mission or an unfinished match.</summary>
    protected async Task Finalize(CancellationToken token)
    {
        eventDispatcher.Trigger<OnSyncCompleted>();
        await Wait.NextFrame(token);
        // A mission that starts by itself, unlike one that waits for the start button.
        string? mission = scenarioService.AutostartMission ? null : scenarioService.MissionPvP;
        // The menu is loaded only when the player will land in it. With a mission or an unfinished
        // match the splash gives way to that instead, and a mission goes before a match.
        if (mission == null && !pvpService.HasNotFinishedMatch) await LoadMainMenu(token);
        ShowProgress(1);
        await Wait.Seconds(.25, Timing.Scaled, token);
        splashPresenter.ShowProgress(false, 1);
        if (mission != null) globalStateController.StartMission(mission);
        else if (pvpService.NotFinishedMatchKey is { } matchKey) globalStateController.ResumePvp(matchKey);
        else Parent.SwitchState<MainMenuState>();
        // Takes no token, so it is still sent although the switch above ends this state.
        statisticController.SendApplicationWatch(StatEventTypeEnum.session_start_client);
    }

    async Task LoadMainMenu(CancellationToken token)
    {
        ApplicationWatcherService.WatchTime("start load menu");
        await sceneController.ChangeScene("mainmenu", silent: false);
        ShowProgress(.9f);
        await mainPresenter.LoadAndShowWindow(token);
        ApplicationWatcherService.WatchTime("end load menu");
        await offerPopupPresenter.LoadIfNeed(token);
    }

    static async Task LoadService(IService service, CancellationToken token)
    {
        var watch = Stopwatch.StartNew();
        await service.LoadService(token);
        // Reached only when the load succeeds; a service that fails after five seconds gives no
        // warning here.
        if (watch.Elapsed.TotalSeconds > slowService) EngineConsole.LogWarning($"Service '{service}' loading too long ({watch.Elapsed.TotalSeconds})");
    }

    /// <summary>
    /// Synced is kept per thread, so this handler must run on the thread whose Synchronize is
    /// waiting; set on another, it would not be seen there.
    /// </summary>
    void OnSyncEnd() => Synced = true;
}
