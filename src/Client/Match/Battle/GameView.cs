/*
 * Gives match windows their clock label and a connection sign that pulses and appears by measured
 * latency. A derived view places both in its own layout, the sign through BadPing(). Created and
 * Destroyed pair the latency subscription, so an override has to call the base method.
 */
using Engine;
using Halden.Data.Settings;
using Halden.Match.Hud;
using Halden.Ui;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Battle;

/// <summary>What the windows of all kinds of matches share: the clock, and a sign for a slow connection.</summary>
public abstract class GameView : BaseView, ITickable
{
    [ZInject] protected readonly EventDispatcher eventDispatcher = null!;
    [ZInject] protected readonly GameService gameService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;

    protected readonly GameTimerLabel timerContainer = new();
    protected readonly Stack badPing = Layers();
    readonly Image warning = Icon("network_warning", 52);

    public void ToggleCombatTimer(bool enabled) => timerContainer.Object.Active = enabled;

    /// <summary>
    /// Unscaled time keeps the pulse independent of the game's time scale.
    /// </summary>
    public void Tick() => warning.Alpha = Ease.PingPong(clock.Unscaled);

    /// <summary>A small dark plate for an icon over the field.</summary>
    protected static Stack Corner(Stack plate, Image icon) => plate.With(icon.Pin(.5f, .5f)).On(Strip(.8f, 20)).Size(76, 76);

    protected override void Created()
    {
        // Hidden until the first latency update says otherwise.
        badPing.Object.Active = false;
        eventDispatcher.Subscribe<OnLatencyUpdate>(OnLatencyUpdate);
    }

    protected override void Destroyed() => eventDispatcher.Unsubscribe<OnLatencyUpdate>(OnLatencyUpdate);

    protected Component BadPing() => Corner(badPing, warning).Pin(1, 1, -70, -76);

    /// <summary>
    /// The limit itself counts as bad: a latency equal to BadPing shows the sign, and the next
    /// lower reading hides it again.
    /// </summary>
    void OnLatencyUpdate(OnLatencyUpdate ev) => badPing.Object.Active = ev.Latency >= serverSettingsService.BadPing;
}
