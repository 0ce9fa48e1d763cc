/*
 * Keeps the game marked as running and measures the time between a ping and its pong. Enter sends
 * the first ping, Service checks at intervals whether to send another, and OnPong reports the
 * delay. The waitPing flag, shared by all three, allows one open ping at a time.
 */
using Engine;
using Halden.App;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Logging;

namespace Halden.Match.States;

/// <summary>The match is played. The server's commands do all of that; this state only measures the latency.</summary>
public sealed class GameLoopState : BaseState
{
    const double interval = 2;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly ConnectionController connectionController = null!;

    bool waitPing;
    double lastPingTime, lastUpdateTime;

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== Game Loop ===");
        gameController.IsGameRunning = true;
        commandServer.RegisterHandler<OnPongCommand>(OnPong);
        Ping();
    }

    public override void Exit(State? nextState, object[] args)
    {
        commandServer.UnregisterHandler<OnPongCommand>(OnPong);
        gameController.IsGameRunning = false;
    }

    public override void Service()
    {
        if (!gameService.IsValidGame || clock.Unscaled - lastUpdateTime < interval) return;
        lastUpdateTime = clock.Unscaled;
        // While a pong is outstanding, no new ping is sent and the growing delay is reported
        // instead. With the ping at 10.0 and the clock at 12.5, that is 2500.
        if (waitPing) ReportLatency();
        else if (connectionController.IsCombatConnected()) Ping();
        else if (connectionController.IsCombatInterrupted)
        {
            // No ping is open here, so the reported time counts from the last one sent and rises
            // with each check.
            EngineConsole.LogWarning("Trying to ping when disconnected from combat!");
            ReportLatency(); // The player sees that nothing gets through.
        }
    }

    void Ping()
    {
        waitPing = true;
        lastPingTime = clock.Real;
        commandServer.SendCommandAndForget<PingCommand>();
    }

    void OnPong()
    {
        waitPing = false;
        ReportLatency();
    }

    void ReportLatency() => eventDispatcher.Trigger(new OnLatencyUpdate((int)((clock.Real - lastPingTime) * 1000)));
}
