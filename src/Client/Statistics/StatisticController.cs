/*
 * Turns what happens in the game into events of the statistics service. Other code calls the Send
 * methods, each of which builds one event and sends it at once. Initialize also starts a loop that
 * reports the frame rate until Dispose cancels it. RegisterRestart moves the point from which
 * StatisticModel counts the time of the session.
 */
using Engine;
using Halden.App;
using Halden.Match;
using Halden.Ui;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Logging;

namespace Halden.Statistics;

/// <summary>Reports the steps of the start, what goes wrong and, every few seconds, how smoothly the game runs.</summary>
public sealed class StatisticController : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly IMarloStatService marloStat = null!;
    [ZInject] readonly FpsController fpsController = null!;
    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly Clock clock = null!;
    readonly CancellationTokenSource cts = new();

    /// <summary>On the clock of real time.</summary>
    public double SessionTimeBeforeRestart { get; private set; }

    public void Initialize() => SendFrameRates(cts.Token).Forget();
    public void Dispose() => cts.Cancel();

    /// <summary>
    /// Until the first call the mark is 0, so the session counts from the zero of the clock. After
    /// a restart at 40 seconds, an event at 100 reports 60 seconds.
    /// </summary>
    public void RegisterRestart() => SessionTimeBeforeRestart = clock.Real;

    public void SendApplicationWatch(StatEventTypeEnum eventType, string? message = null)
    {
        EngineConsole.Log("Event send: " + eventType);
        var statistic = marloStat.CreateEvent(eventType);
        // Null means that there is no message. An empty one would be left out as well, but with an
        // error in the log.
        if (message != null) statistic.SetString("message", message);
        statistic.Send();
    }

    /// <summary>
    /// The three texts are checked and cut one by one, so an empty one does not keep the others
    /// from being sent.
    /// </summary>
    public void SendClientError(string message, string type, string area) => marloStat.CreateEvent(StatEventTypeEnum.client_errors)
        .SetString("error_type", type).SetString("error_area", area).SetString("error_msg", message).Send();

    public void SendTutorialEndWatch(string tutorialStepId)
    {
        EngineConsole.Log("Event send: " + tutorialStepId);
        marloStat.CreateEvent(StatEventTypeEnum.tutorial_step_end).SetString("step_id", tutorialStepId).Send();
    }

    public void SendLoginPopup(string reason)
    {
        EngineConsole.Log("[Stat] Send login popup. Reason: " + reason);
        marloStat.CreateEvent(StatEventTypeEnum.login_popup).SetString("reason", reason).Send();
    }

    public void SendLoginPopup(ProviderType providerType) => SendLoginPopup(providerType switch
    {
        ProviderType.Google => "google_login",
        ProviderType.AppleID => "apple_login",
        ProviderType.Guest => "guest_login",
        ProviderType.FakeSN => "fakeSN_login",
        _ => "unimplemented",
    });

    /// <summary>
    /// Asked from the furthest state to the earliest: a valid game, then any game, then only the
    /// data of a match to come.
    /// </summary>
    string MatchState => gameService.IsValidGame ? "game" : gameService.HasGame ? "invalid_game" : gameService.HasMatchInfo ? "wait_game" : "none";

    async Task SendFrameRates(CancellationToken token)
    {
        while (true)
        {
            // Waits first, so the first report comes after one full interval. The setting is read
            // again in each round, and a cancelled token ends the loop from within the wait.
            await Wait.Seconds(gameSettings.statisticSendFpsUnscaledInterval, Timing.Real, token);
            // Read once, so that the state sent and the test for the game mode below agree even if
            // the match changes meanwhile.
            string match = MatchState;
            // "none" stands in when no window is open, as an empty text would be left out and
            // logged as an error.
            var statistic = marloStat.CreateEvent(StatEventTypeEnum.fps)
                .SetString("window", guiController.GetCurrentPresenter(false)?.GetType().FullName ?? "none")
                .SetInt("avg_fps", fpsController.AverageFps)
                .SetInt("current_fps", fpsController.GetFps())
                .SetString("match_state", match);
            // Outside a match there is no mode to report, so the field is absent then.
            if (match != "none") statistic.SetString("game_mode", gameService.GameMode.ToString());
            statistic.Send();
        }
    }
}
