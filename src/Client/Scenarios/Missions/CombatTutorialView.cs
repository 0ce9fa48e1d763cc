/*
 * Waits out or cuts short the delay before a match and switches the match's combat timer. The view
 * shows nothing of its own: each method looks up the match's views below the interface root at the
 * moment of the call, and passes over those that are not there.
 */
using Engine;
using Halden.Match;
using Halden.Match.Battle;
using Halden.Match.Bubbles;
using Halden.Pve.Battle;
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
        await Wait.NextFrame(linked.Token); // By then the match's window has begun the introduction.
        // Without an animation to wait for, the full StartMatchDelay is counted from this call, in
        // unscaled seconds.
        if (Find<GameDelayAnimationView>() is { } introduction) await introduction.WaitDelay(linked.Token);
        else await Wait.Seconds(gameService.CurrentGame!.StartMatchDelay, Timing.Unscaled, linked.Token);
    }

    public void SkipIntroduction()
    {
        Find<GameDelayAnimationView>()?.Skip();
        Find<SurvivalGameDelayView>()?.Skip();
        Find<CombatBubblesHider>()?.ForceShowBubbles();
    }

    public void ToggleTimer(bool enabled) => Find<GameView>()?.ToggleCombatTimer(enabled);

    protected override Component Build() => Layers();

    /// <summary>
    /// Inactive objects are searched too, so a hidden view is still found; with several of a type
    /// the first one counts.
    /// </summary>
    T? Find<T>() where T : Component => guiController.GetRoot().Object.GetBelow<T>(inactive: true).FirstOrDefault();
}
