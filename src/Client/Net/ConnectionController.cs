using Engine;
using Halden.App;
using Halden.Data.Settings;
using Halden.Match;
using Halden.SignIn;
using Halden.Statistics;
using Halden.Ui.Oops;
using Quillfen.Network.Connection;
using Quillfen.Network.Http;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

/// <summary>
/// Signs the player in and keeps the connections to the main server and to that of a match.
/// It alone decides about trying again and about the fatal window, and only by the final result of an attempt.
/// </summary>
public sealed class ConnectionController : IInitializable, IDefaultBindGlobal
{
    const string tag = "[ConnectionController]";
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
    [ZInject] readonly EngineHttpConnection http = null!;
    // Until an attempt to connect has ended, the states of its connection mean nothing.
    readonly List<QvMultiServer> connecting = [];
    readonly HashSet<QvMultiServer> reconnecting = [];
    KinlayLoginResult login = new();
    // True from a sign-in to the next connect. Then the old connections are about to be replaced, and their loss needs no reconnect.
    bool isOutdated;

    public string staticHost => login.staticHost ?? "";

    /// <summary>Comes before every sign-in: a server of the program's own may have to start first.</summary>
    public Func<CancellationToken, Task> PrepareServer { get; set; } = static _ => Task.CompletedTask;

    public void Initialize()
    {
        facade.Main.OnStateChanged += state => OnFacadChangeState(facade.Main, state);
        facade.Combat.OnStateChanged += state => OnFacadChangeState(facade.Combat, state);
    }

    /// <summary>False when it gave up; then the fatal window is open, and its button begins anew.</summary>
    public async Task<bool> ConnectToKinlay(CancellationToken token)
    {
        isOutdated = true;
        if (reconnecting.Count > 0) facade.DisconnectFromMain();
        await PrepareServer(token);
        bool isSignedIn = await Try(ConnectReport.SignIn, token, async () =>
        {
            login = await kinlayConnect.Connect();
            return login.error;
        });
        if (!isSignedIn) ShowFatal(ConnectReport.SignIn.Name, ConnectReport.SignIn.GaveUp);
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
        return Connect(facade.Main, ConnectReport.Main, token, facade.ConnectToMain);
    }

    /// <param name="authString">Lets the player into this match: a secret.</param>
    public Task<bool> ConnectToCombat(string host, string backId, string authString, CancellationToken token) =>
        Connect(facade.Combat, ConnectReport.Combat, token, () => facade.ConnectToCombat(host, backId, authString));

    public bool IsCombatConnected() => facade.IsCombatConnected;

    /// <summary>The match's connection has dropped, as opposed to one that the client has left.</summary>
    public bool IsCombatInterrupted => facade.IsCombatReconnectNeed && !facade.IsCombatConnected;

    /// <summary>Ends both connections, which nobody takes for a failure, and waits until the main one is closed.</summary>
    public Task Disconnect(CancellationToken token)
    {
        facade.DisconnectFromMain();
        return Wait.Until(() => facade.Main.State == SystemConnectionState.Disconnected, token);
    }

    async Task<bool> Connect(QvMultiServer server, ConnectReport report, CancellationToken token, Func<Task<string?>> connect)
    {
        connecting.Add(server);
        try
        {
            if (await Try(report, token, connect, server)) return true;
        }
        finally
        {
            connecting.Remove(server);
        }
        GiveUp(server, report.Name, report.GaveUp);
        return false;
    }

    /// <param name="attempt">Returns its error, null when there is none.</param>
    async Task<bool> Try(ConnectReport report, CancellationToken token, Func<Task<string?>> attempt, QvMultiServer? server = null)
    {
        Count(report.StartEvent);
        EngineConsole.Log($"{tag} {report.Started}");
        oopsPresenter.SetRestrict(true);
        try
        {
            for (int i = 0; i < tries; i++)
            {
                string? failure = await Attempt(report, attempt);
                token.ThrowIfCancellationRequested();
                Count(failure == null ? report.SuccessEvent : report.FailureEvent);
                if (failure == null)
                {
                    EngineConsole.Log($"{tag} {report.Succeeded}");
                    return true;
                }
                // Whoever begins anew while a match loads ends its connection before its states: that is no fault.
                if (server is { IsWanted: false }) EngineConsole.Log($"{tag} {failure}");
                else EngineConsole.LogError($"{tag} {failure}");
                await Wait.Seconds(pause, Timing.Scaled, token);
            }
        }
        finally
        {
            oopsPresenter.SetRestrict(false);
        }
        return false;
    }

    /// <summary>The log's line about the failure; null when there is none.</summary>
    static async Task<string?> Attempt(ConnectReport report, Func<Task<string?>> attempt)
    {
        try
        {
            return await attempt() is { Length: > 0 } error ? report.Failed(error) : null;
        }
        catch (Exception error)
        {
            return $"{report.Threw}\n{error}";
        }
    }

    void OnFacadChangeState(QvMultiServer server, SystemConnectionState state)
    {
        EngineConsole.Log($"ConnectionController {NameOf(server)} facade state change {state}");
        if (!server.IsWanted || connecting.Contains(server)) return;
        if (state is not (SystemConnectionState.WaitReconnect or SystemConnectionState.Disconnected)) return;
        var report = server == facade.Main ? ReconnectReport.Main : ReconnectReport.Combat;
        if (isOutdated) server.DisconnectFromBacks();
        else if (state == SystemConnectionState.Disconnected)
            GiveUp(server, "OnCloseSocketConnection", "Any Connection closed failed with fatal");
        else if (reconnecting.Add(server)) Reconnect(server, report, server.Life).Forget();
        else EngineConsole.Log(report.AlreadyRunning);
    }

    /// <summary>Resumes a connection that dropped, as often and as slowly as the server's settings say, also while the game is paused.</summary>
    async Task Reconnect(QvMultiServer server, ReconnectReport report, CancellationToken life)
    {
        bool isMain = server == facade.Main;
        string line = $"{tag} Reconnect {report.Server} facade";
        http.ForgetConnections(); // Those that are kept for calls may be as dead as this one.
        EngineConsole.Log($"Start Reconnect{NameOf(server)}Logic");
        Count(report.StartEvent);
        EngineConsole.Log($"{line} started");
        // Until the main connection is back other things fail too. They must not open the fatal window.
        if (isMain) oopsPresenter.SetRestrict(true);
        // Reported in the same moment: when the loop below notices, the next connection may have begun.
        bool hasEnded = false;
        using var ending = life.Register(End);
        try
        {
            for (int i = 0; i < serverSettingsService.ReconnectAttempt; i++)
            {
                bool isResumed = await Resume(server);
                life.ThrowIfCancellationRequested();
                Count(isResumed ? report.SuccessEvent : report.FailureEvent);
                if (isResumed)
                {
                    EngineConsole.Log($"{line} success");
                    EngineConsole.Log($"{tag} {report.Complete}");
                    return;
                }
                // No error yet: each one sends a log to the collector, and most outages are mended.
                EngineConsole.LogWarning($"{line} fail");
                await Wait.Seconds(serverSettingsService.ReconnectHoldTimeout, Timing.Unscaled, life);
            }
            Count(report.FatalEvent);
            GiveUp(server, $"ReconnectTo{NameOf(server)}Server", report.GaveUp);
        }
        finally
        {
            End(); // A cancelled wait comes here before the registration is called, and then takes it back.
        }

        void End()
        {
            if (hasEnded) return;
            hasEnded = true;
            reconnecting.Remove(server);
            if (isMain) oopsPresenter.SetRestrict(false);
        }
    }

    static async Task<bool> Resume(QvMultiServer server)
    {
        try
        {
            return await server.Reconnect();
        }
        catch (Exception error)
        {
            EngineConsole.LogError($"{error}");
            return false;
        }
    }

    /// <summary>Ends a connection that can't be resumed. A finished match needs none of its own: the main one brings results.</summary>
    void GiveUp(QvMultiServer server, string message, string line)
    {
        bool isMatchOver = gameService.IsMatchFinished || gameService.MatchInfo?.Finish != null;
        if (server == facade.Combat && isMatchOver)
        {
            facade.DisconnectFromCombat();
            eventDispatcher.Trigger<OnFinishedMatchClosed>();
            return;
        }
        facade.DisconnectFromMain();
        ShowFatal(message, line);
    }

    void ShowFatal(string message, string line)
    {
        EngineConsole.LogError($"{tag} {line}");
        oopsPresenter.SetRestrict(false);
        oopsPresenter.TryShowWindow(OopsReasonEnum.Network, message, "network", "ConnectionController", default).Forget();
    }

    void Count(StatEventTypeEnum? step)
    {
        if (step is { } counted) statisticController.SendApplicationWatch(counted);
    }

    string NameOf(QvMultiServer server) => server == facade.Main ? "Main" : "Combat";
}
