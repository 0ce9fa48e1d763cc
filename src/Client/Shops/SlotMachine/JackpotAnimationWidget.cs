/*
 * Swaps the normal jackpot panel for a blinking crown when an event tells of another player's win,
 * then swaps it back. Events are heard only while the widget is enabled, and PlayJackpotHero runs
 * the whole show on the object's lifetime token.
 */
using Engine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SlotMachine;

/// <summary>Shows the jackpot's panel, and blinks in its place for a while when another player has won.</summary>
public sealed class JackpotAnimationWidget(Component jackpotNormalPanel) : Widget
{
    const float jackpotAnimationTime = 4;
    const int jackpotAnimationIndex = 4;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    readonly Image jackpotHero = Icon("crown", 84, 0, Colors.Line), jackpotHeroAnimations = Icon("crown", 96);
    readonly Stack jackpotTaken = Layers();

    public void DebugPlayJackpotHero() => PlayJackpotHero(Object.Life).Forget();

    protected override Component Build()
    {
        jackpotTaken.With(
            jackpotHero.Pin(.5f, .5f, 0, 28),
            jackpotHeroAnimations.Pin(.5f, .5f, 0, 28),
            Label("slots_jackpot_taken", 34, Colors.Soft).Width(500).Pin(.5f, 0, 0, 40));
        return Layers(jackpotNormalPanel.Fill(), jackpotTaken.Fill());
    }

    protected override void Created() => ShowTaken(false);
    protected override void Enabled() => eventDispatcher.Subscribe<OnJackpotHeroChanged>(OnJackpotHeroChanged);
    protected override void Disabled() => eventDispatcher.Unsubscribe<OnJackpotHeroChanged>(OnJackpotHeroChanged);

    void OnJackpotHeroChanged(OnJackpotHeroChanged ev)
    {
        // The player's own win leaves the normal panel in place.
        if (!ev.IsSelfJackpot) PlayJackpotHero(Object.Life).Forget();
    }

    async Task PlayJackpotHero(CancellationToken token)
    {
        ShowTaken(true);
        // Five blinks make 10 halves of 4 / 4 / 2 = .5 seconds each, so the blinking lasts 5
        // seconds. Even halves are lit, so it ends on the dark crown.
        for (int half = 0; half < 2 * (jackpotAnimationIndex + 1); half++)
        {
            bool isLit = half % 2 == 0;
            jackpotHero.Object.Active = !isLit;
            jackpotHeroAnimations.Object.Active = isLit;
            // Unscaled time keeps the pace when the game's time is slowed or paused.
            await Wait.Seconds(jackpotAnimationTime / jackpotAnimationIndex / 2, Timing.Unscaled, token);
        }
        // The dark crown stays for another half second, 5.5 in all.
        await Wait.Seconds(.5, Timing.Unscaled, token);
        ShowTaken(false);
    }

    void ShowTaken(bool isTaken)
    {
        jackpotTaken.Object.Active = isTaken;
        jackpotNormalPanel.Object.Active = !isTaken;
    }
}
