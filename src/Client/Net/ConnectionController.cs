using Engine;
using Halden.App;
using Halden.Data.Settings;
using Halden.Match;
using Halden.SignIn;
using Halden.Statistics;
using Halden.Ui.Oops;
using Quillfen.Network.Connection;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using static Halden.Statistics.StatEventTypeEnum;

namespace Halden.Net;

/// <summary>
/// Signs the player in and keeps the connections to the main server and to that of a match.
/// It alone decides about trying again and about the fatal window, and only by the final result of an attempt.
/// </summary>
public sealed class ConnectionController : IInitializable, IDefaultBindGlobal
{
    const int tries = 3;
    const double pause = 1;

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly QvServerFacade facade = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly StatisticController statisticController = null!;
    [ZInject] readonly KinlayConnect kinlayConnect = null!;
    // Until an attempt to connect has ended, the states of its connection mean nothing.
    readonly List<QvMultiServer> connecting = [];
    readonly HashSet<QvMultiServer> reconnecting = [];
    KinlayLoginResult login = new();
    // From a sign-in to the next connect: the old connections are about to be replaced, so their loss is none.
    bool isOutdated;

    public string staticHost => login.staticHost ?? "";

    /// <summary>Comes before every sign-in: a server of the program's own may have to start first.</summary>
    public Func<CancellationToken, Task> PrepareServer { get; set; } = static _ => Task.CompletedTask;

    public void Initialize()
    {
        facade.Main.OnStateChanged += state => OnStateChanged(facade.Main, state);
        facade.Combat.OnStateChanged += state => OnStateChanged(facade.Combat, state);
    }

    /// <summary>False when it gave up; then the fatal window is open, and its button begins anew.</summary>
    public async Task<bool> ConnectToKinlay(CancellationToken token)
    {
        isOutdated = true;
        if (reconnecting.Count > 0) facade.DisconnectFromMain();
        await PrepareServer(token);
        statisticController.SendApplicationWatch(kinlay_login_initiated);
        bool isSignedIn = await Try(nameof(ConnectToKinlay), kinlay_login_success, kinlay_login_failed, token, async () =>
        {
            login = await kinlayConnect.Connect();
            return login.error;
        });
        if (!isSignedIn) ShowFatal(nameof(ConnectToKinlay));
        return isSignedIn;
    }

    /// <summary>Connects with the result of the last sign-in; false as above.</summary>
    public Task<bool> ConnectToMainServer(CancellationToken token)
    {
        var project = login.data ?? throw new InvalidOperationException("Nobody is signed in");
        commandServer.FillBackNames(project);
        var settings = new QvConnectionSettings(login.authString!, gameSettings.connectionSettings.someExtra);
        settings.Add(project.game, isMainBack: true);
        settings.Add(project.userInfo);
        settings.Add(project.jackpot);
        settings.Add(project.guilds);
        facade.RegisterServerSettings(settings);
        isOutdated = false;
        statisticController.SendApplicationWatch(game_connection_started);
        return Connect(facade.Main, nameof(ConnectToMainServer), game_connection_success, game_connection_failed, token, facade.ConnectToMain);
    }

    /// <param name="authString">Lets the player into this match: a secret.</param>
    public Task<bool> ConnectToCombat(string host, string backId, string authString, CancellationToken token) =>
        Connect(facade.Combat, "ConnectToCombatServer", null, null, token, () => facade.ConnectToCombat(host, backId, authString));

    public bool IsCombatConnected() => facade.IsCombatConnected;

    /// <summary>Ends both connections, which nobody takes for a failure, and waits until the main one is closed.</summary>
    public Task Disconnect(CancellationToken token)
    {
        facade.DisconnectFromMain();
        return Wait.Until(() => facade.Main.State == SystemConnectionState.Disconnected, token);
    }

    async Task<bool> Connect(QvMultiServer server, string name, StatEventTypeEnum? success, StatEventTypeEnum? failure,
        CancellationToken token, Func<Task<string?>> connect)
    {
        connecting.Add(server);
        try
        {
            if (await Try(name, success, failure, token, connect)) return true;
        }
        finally
        {
            connecting.Remove(server);
        }
        GiveUp(server, name);
        return false;
    }

    /// <param name="attempt">Returns its error, null when there is none.</param>
    async Task<bool> Try(string name, StatEventTypeEnum? success, StatEventTypeEnum? failure, CancellationToken token, Func<Task<string?>> attempt)
    {
        oopsPresenter.SetRestrict(true);
        try
        {
            for (int i = 0; i < tries; i++)
            {
                string? error = await Attempt(attempt);
                token.ThrowIfCancellationRequested();
                if ((error == null ? success : failure) is { } result) statisticController.SendApplicationWatch(result);
                if (error == null) return true;
                EngineConsole.LogError($"[ConnectionController] {name} failed: {error}");
                await Wait.Seconds(pause, Timing.Scaled, token);
            }
        }
        finally
        {
            oopsPresenter.SetRestrict(false);
        }
        return false;
    }

    static async Task<string?> Attempt(Func<Task<string?>> attempt)
    {
        try
        {
            return await attempt();
        }
        catch (Exception error)
        {
            EngineConsole.LogError($"{error}");
            return error.Message;
        }
    }

    void OnStateChanged(QvMultiServer server, SystemConnectionState state)
    {
        EngineConsole.Log($"ConnectionController {NameOf(server)} facade state change {state}");
        if (!server.IsWanted || connecting.Contains(server)) return;
        if (state is not (SystemConnectionState.WaitReconnect or SystemConnectionState.Disconnected)) return;
        if (isOutdated) server.DisconnectFromBacks();
        else if (state == SystemConnectionState.Disconnected) GiveUp(server, "OnCloseSocketConnection");
        else if (reconnecting.Add(server)) Reconnect(server, server.Life).Forget();
    }

    /// <summary>Resumes a connection that dropped, as often and as slowly as the server's settings say, also while the game is paused.</summary>
    async Task Reconnect(QvMultiServer server, CancellationToken life)
    {
        bool isMain = server == facade.Main;
        var (started, success, failure, fatal) = isMain
            ? (reconnect_main_started, reconnect_main_success, reconnect_main_fail, reconnect_main_fail_fatal)
            : (reconnect_combat_started, reconnect_combat_success, reconnect_combat_fail, reconnect_combat_fail_fatal);
        statisticController.SendApplicationWatch(started);
        // What fails for want of the main connection is no failure of its own.
        if (isMain) oopsPresenter.SetRestrict(true);
        // At once, not when the loop notices: by then the next connection may have begun.
        using var ending = life.Register(End);
        for (int i = 0; i < serverSettingsService.ReconnectAttempt; i++)
        {
            string? error = await Attempt(async () => await server.Reconnect() ? null : "No connection");
            life.ThrowIfCancellationRequested();
            statisticController.SendApplicationWatch(error == null ? success : failure);
            if (error == null)
            {
                End();
                return;
            }
            await Wait.Seconds(serverSettingsService.ReconnectHoldTimeout, Timing.Unscaled, life);
        }
        statisticController.SendApplicationWatch(fatal);
        GiveUp(server, $"ReconnectTo{NameOf(server)}Server");

        void End()
        {
            reconnecting.Remove(server);
            if (isMain) oopsPresenter.SetRestrict(false);
        }
    }

    /// <summary>The server of a match that is over may go: the results come from the main one.</summary>
    void GiveUp(QvMultiServer server, string message)
    {
        bool isMatchOver = gameService.IsMatchFinished || gameService.MatchInfo?.Finish != null;
        if (server == facade.Combat && isMatchOver)
        {
            facade.DisconnectFromCombat();
            eventDispatcher.Trigger<OnFinishedMatchClosed>();
            return;
        }
        facade.DisconnectFromMain();
        ShowFatal(message);
    }

    void ShowFatal(string message)
    {
        oopsPresenter.SetRestrict(false);
        oopsPresenter.TryShowWindow(OopsReasonEnum.Network, message, "network", "ConnectionController", default).Forget();
    }

    string NameOf(QvMultiServer server) => server == facade.Main ? "Main" : "Combat";
}
