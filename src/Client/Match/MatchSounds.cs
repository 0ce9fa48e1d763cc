/*
 * Plays the sounds of a running match from Tick. HearTime compares the whole seconds left with
 * those of the last call, so each change is heard once, while HearUnits is held back to one round
 * of steps per stepTime.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Services.Audio;

namespace Halden.Match;

/// <summary>What is heard of a match besides its blows: units on their way, and time that runs out.</summary>
public sealed class MatchSounds : ITickable
{
    const int lastMinute = 60, lastSeconds = 10;
    const string lastMinuteSong = "battle_last_minute";
    const double stepTime = .4;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;

    /// <summary>
    /// Starts above any real time, so a match first seen with 60 seconds or less still gets its
    /// last-minute song.
    /// </summary>
    int secondsLeft = int.MaxValue;
    double nextStep;

    public void Tick()
    {
        if (!gameController.IsGameRunning || !gameService.IsValidGame) return;
        if (gameService.HasTimeLimit) HearTime((int)MathF.Ceiling(gameController.GetTimeLeft()));
        if (clock.Scaled < nextStep) return;
        nextStep = clock.Scaled + stepTime;
        HearUnits();
    }

    void HearTime(int seconds)
    {
        // Seconds are rounded up: 9.3 left counts as 10 and ticks, .2 counts as 1 and ticks, and 0
        // is silent. A higher number, as in a new match, arms the song again.
        if (seconds == secondsLeft) return;
        if (seconds <= lastMinute && secondsLeft > lastMinute) audioController.PlayMusic(AudioListEnum.Battle, lastMinuteSong);
        if (seconds is > 0 and <= lastSeconds) audioController.PlaySound(AudioConstant.timerTick);
        secondsLeft = seconds;
    }

    void HearUnits()
    {
        foreach (var entity in entityService.GetEntities(onlyValids: true))
            if (entity.GetModuleComponent<IMovable>() is { } mover && mover.GetVelocity() != default && !entity.IsHidden())
                audioController.PlaySound(mover.MoveType.HasFlag(MoveTypeEnum.Air) ? AudioConstant.wings : AudioConstant.steps, entity.GetPan());
    }
}
