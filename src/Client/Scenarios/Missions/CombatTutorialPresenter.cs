/*
 * Lets others wait until the introduction of a match is over. OnShow creates matchDelay, the end
 * of the introduction or a skip completes it, and CloseWindow cancels it. Whichever comes first
 * also clears the field, and IsMatchDelay tells only whether it is set.
 */
using Engine;
using Halden.Match;
using Halden.Ui;

namespace Halden.Scenarios.Missions;

/// <summary>A window without a picture. It tells a mission's lessons when the introduction of the match is over.</summary>
public sealed class CombatTutorialPresenter : BasePresenter<CombatTutorialView>
{
    [ZInject] readonly GameService gameService = null!;

    /// <summary>There while the introduction runs, or is still to come.</summary>
    TaskCompletionSource? matchDelay;

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.combatTutorial;

    public bool IsMatchDelay() => matchDelay != null;

    public Task WaitMatchDelayEnd(CancellationToken token)
    {
        if (token.IsCancellationRequested) return Task.FromCanceled(token);
        // The caller's token ends only its own wait, not the shared delay. Without a delay there
        // is nothing to wait for.
        return matchDelay?.Task.WaitAsync(token) ?? Task.CompletedTask;
    }

    public void SkipMatchDelay()
    {
        if (!gameService.IsValidGame) throw new InvalidOperationException("Match skip isn't allowed");
        view?.SkipIntroduction();
        EndMatchDelay();
    }

    public void ToggleCombatTimer(bool enabled) => view?.ToggleTimer(enabled);

    public override void CloseWindow()
    {
        // Cancelled before the field is cleared, or those still waiting would never be released.
        matchDelay?.TrySetCanceled();
        matchDelay = null;
        base.CloseWindow();
    }

    protected override void OnShow()
    {
        matchDelay = new();
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
    }

    protected override void OnHide() => eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);

    void OnGameStarted()
    {
        if (IsMatchDelay()) WaitIntroduction().Forget();
    }

    async Task WaitIntroduction()
    {
        await view!.WaitIntroduction(GetDisposeToken());
        EndMatchDelay();
    }

    void EndMatchDelay()
    {
        // The introduction may end after a skip; the field is null by then, and nothing happens.
        matchDelay?.TrySetResult();
        matchDelay = null;
    }
}
