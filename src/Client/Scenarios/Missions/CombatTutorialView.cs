using Engine;
using Halden.Match;
using Halden.Ui;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Scenarios.Missions;

[Template("combat_tutorial")]
public sealed class CombatTutorialView : BaseView
{
    [ZInject] readonly GameService gameService = null!;

    public async Task WaitIntroduction(CancellationToken token)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(token, Object.Life);
        await Wait.Seconds(gameService.CurrentGame!.StartMatchDelay, Timing.Unscaled, linked.Token);
    }

    protected override Component Build() => Layers();
}
