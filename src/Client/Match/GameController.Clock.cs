using Halden.Match.Commands;

namespace Halden.Match;

/// <summary>The clock of the match. It follows real time, whatever the speed of the game, and stands while it is paused.</summary>
public sealed partial class GameController
{
    // While the clock runs, the real time at which it showed 0; while it stands, what it shows. A pause turns one into the other.
    double stored;
    float duration, startDelay;
    bool isTimerPause;

    /// <summary>Stops or starts the clock on this client alone: the server is not told.</summary>
    public bool IsTimerPause
    {
        get => isTimerPause;
        set => SetTimerPause(value, isLocal: true);
    }

    double Elapsed => IsTimerPause ? stored : clock.Real - stored;

    /// <summary>Seconds since the match began; without the start delay since the countdown's end, and negative before it.</summary>
    public float GetGameTime(bool noStartDelay) => (float)Elapsed - (noStartDelay ? startDelay : 0);

    public float GetRoundTime(bool noStartDelay) => duration + (noStartDelay ? 0 : startDelay);

    /// <summary>The largest number when there is no limit.</summary>
    public float GetTimeLeft() => gameService.HasTimeLimit ? Math.Max(0, GetRoundTime(false) - (float)Elapsed) : float.MaxValue;

    public void ResetTimer(double inGameTime)
    {
        isTimerPause = false;
        SetGameTime(inGameTime);
    }

    public void SetGameTime(double value) => stored = IsTimerPause ? value : clock.Real - value;
    public void ForceSetMatchTime(float remainTime) => SetGameTime(GetRoundTime(false) - remainTime);

    /// <param name="isLocal">The server is not told.</param>
    public void SetTimerPause(bool pause, bool isLocal)
    {
        if (IsTimerPause == pause) return;
        isTimerPause = pause;
        stored = clock.Real - stored;
        if (!isLocal) commandServer.SendCommandAndForget(pause ? new PauseCommand() : new UnpauseCommand(), cts.Token);
    }

    void OnGameTimerPause(OnGameTimerPause ev) => SetTimerPause(ev.Pause, ev.IsLocal);
}
