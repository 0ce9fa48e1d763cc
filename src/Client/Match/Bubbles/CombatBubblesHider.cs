/*
 * Puts a group on its own object and steers the alpha of that group by three match events.
 * OnGameInit drops waits left from the last match, OnGameStarted shows the bubbles at once or
 * after a delay, and OnGameEnded hides them after another. The waits share one cancellation
 * source, which Renew replaces.
 */
using Engine;
using Halden.Data;
using Halden.Data.Settings;
using Quillfen.Stratum.Events;

namespace Halden.Match.Bubbles;

/// <summary>Hides all that hangs over the field while a match is introduced, and again when its end has been seen.</summary>
public sealed class CombatBubblesHider : Component
{
    const float endGameHideDelay = 2.8f, fadeTime = .25f;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;

    readonly Group group = new();
    CancellationTokenSource cts = new();

    /// <summary>The introduction is skipped.</summary>
    public void ForceShowBubbles()
    {
        // The source stays cancelled until the next Renew, so OnGameInit or OnGameEnded must run
        // before a new wait can use its token.
        cts.Cancel();
        group.Alpha = 1;
    }

    protected override void Created()
    {
        Object.Add(group);
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Subscribe<OnGameEnded>(OnGameEnded);
    }

    protected override void Destroyed()
    {
        cts.Cancel();
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Unsubscribe<OnGameEnded>(OnGameEnded);
    }

    void OnGameInit()
    {
        Renew();
        if (gameService.IsPreparingTraining) group.Alpha = 1; // The last match has left them hidden.
    }

    void OnGameStarted()
    {
        // A resumed match and a training have no introduction to wait for.
        if (gameService.CurrentGame!.IsPvPResume || gameService.GameMode == GameModeEnum.Training) ForceShowBubbles();
        else Show(serverSettingsService.GetMatchStartDelay(gameService.GameMode), cts.Token).Forget();
    }

    void OnGameEnded()
    {
        Renew();
        Hide(cts.Token).Forget();
    }

    void Renew()
    {
        // Without this, a Hide that still waits out its 2.8 seconds could blank the bubbles of a
        // match begun in the meantime. A cancelled source cannot be reset, so a new one takes its
        // place.
        cts.Cancel();
        cts = new();
    }

    async Task Show(float delay, CancellationToken token)
    {
        group.Alpha = 0;
        await Wait.Seconds(delay, Timing.Scaled, token);
        // The delay before follows scaled time but the fade does not: at double speed the wait
        // takes half as long, while the fade still lasts .25 seconds.
        group.FadeTo(1, fadeTime).Follow(Timing.Unscaled);
    }

    async Task Hide(CancellationToken token)
    {
        await Wait.Seconds(endGameHideDelay, Timing.Scaled, token);
        group.Alpha = 0;
    }
}
