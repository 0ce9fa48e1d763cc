using Engine;
using Halden.Match;
using Halden.Match.Hud;
using Halden.Ui;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Scenarios.Missions;

[Template("combat_tutorial")]
public sealed class CombatTutorialView : BaseView
{
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GuiController guiController = null!;

    public async Task WaitIntroduction(CancellationToken token)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(token, Object.Life);
        await Wait.Seconds(gameService.CurrentGame!.StartMatchDelay, Timing.Unscaled, linked.Token);
    }

    public void ToggleTimer(bool enabled)
    {
        foreach (var timer in guiController.GetRoot().Object.GetBelow<GameTimerLabel>(inactive: true)) timer.Object.Active = enabled;
    }

    protected override Component Build() => Layers();
}
