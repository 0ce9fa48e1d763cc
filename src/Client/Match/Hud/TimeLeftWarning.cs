/*
 * Shows a pulsing plate while the time left is at most a fifth of the round time, in games with a
 * time limit other than PvE.
 */
using Engine;
using Halden.Data;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hud;

/// <summary>Blinks in the last fifth of a match.</summary>
public sealed class TimeLeftWarning : Widget, ITickable
{
    const float percent = .2f;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;

    readonly Image image = new(SidePlate(SideTone.Enemy, 25, 25)) { CatchesTaps = false };
    double activateTime;

    public void Tick()
    {
        if (gameService is not { HasGame: true, HasTimeLimit: true, GameMode: not GameModeEnum.PvE }) return;
        bool isLate = gameController.GetTimeLeft() <= percent * gameController.GetRoundTime(false);
        // Set only on the tick that turns the plate on, so each pulse starts from zero. A
        // 100-second round gets there at 20 seconds left.
        if (isLate && !image.Object.Active) activateTime = clock.Scaled;
        image.Object.Active = isLate;
        image.Alpha = Ease.PingPong(clock.Scaled - activateTime);
    }

    protected override void Enabled() => image.Object.Active = false;
    protected override Component Build() => image;
}
