/*
 * Opens the results window for every mode it has a key for and tells it how the match ended. Nexus
 * states arrive as events during the battle, before there is a view to show them, so the last ones
 * are kept here and handed over by LoadAndShowWindow. Leaving the window closes it and starts the
 * reset of the game.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Oops;

namespace Halden.Match.Results;

/// <summary>Who has won, and what the player gets. Leaving it leads to the menu.</summary>
public sealed class GameResultsPresenter : BasePresenter<GameOverView>
{
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;

    int lastPlayerNexusState, lastEnemyNexusState;

    public override UILayerEnum Layer => UILayerEnum.Foreground;
    public override UIFlags Flags => UIFlags.NoThrobber;
    /// <summary>
    /// Survival matches and unknown modes throw here, so no window of the wrong kind is opened for
    /// them.
    /// </summary>
    protected override string Key => gameService.GameMode switch
    {
        GameModeEnum.PvE => throw new InvalidOperationException("Use GameSurvivalResultsPresenter"),
        var mode when mode == GameModeEnum.Unknown || !Enum.IsDefined(mode) =>
            throw new ArgumentOutOfRangeException(null, $"Unknown game mode: {mode}"),
        _ => settings.leaveGame,
    };

    public override void Initialize()
    {
        base.Initialize();
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Subscribe<OnNexusStateChanged>(OnNexusStateChanged);
    }

    public override void Dispose()
    {
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Unsubscribe<OnNexusStateChanged>(OnNexusStateChanged);
        base.Dispose();
    }

    public async Task LoadAndShowWindow(PlayerId winner, CancellationToken token)
    {
        // This clock may be a moment behind the server's. Whoever gives up just before the end loses all the same.
        bool hasLoserLeft = winner == gameService.PlayerId ? gameService.CurrentGame!.OpponentDisconnected : gameController.IsGivenUp;
        // Worked out before the window loads, so that the loading time does not count. With .6
        // seconds left the match counts as decided by time, with 1.5 it does not, and a loser who
        // left rules it out.
        bool isTimeUp = !hasLoserLeft && gameController.GetTimeLeft() < 1;
        try
        {
            await LoadAndShowWindow(token);
        }
        catch (Exception error) when (!token.IsCancellationRequested)
        {
            // A failed load ends here with a message, and the view is not touched. A cancelled one
            // goes on to the caller.
            await oopsPresenter.ShowFailure(error, nameof(GameResultsPresenter));
            return;
        }
        // Must come before ApplyGameResult, which reads it to decide on the line about equal
        // flags.
        if (view is GameResultsView results) results.IsTimeUp = isTimeUp;
        await view!.ApplyGameResult(GetResult(winner), lastPlayerNexusState, lastEnemyNexusState, token);
    }

    public GameResultEnum GetResult(PlayerId winner) => gameService.GetResult(winner);

    protected override void OnShow() => view!.onLeaveGame += Leave;
    protected override void OnHide() => view!.onLeaveGame -= Leave;

    void Leave(Vector2 _)
    {
        CloseWindow();
        gameController.ResetGame(immediate: false).Forget();
    }

    /// <summary>Forgets the last match. In a resumed one, the states that the nexuses have reached are reported after this.</summary>
    void OnGameInit()
    {
        lastPlayerNexusState = 0;
        lastEnemyNexusState = 0;
    }

    void OnNexusStateChanged(OnNexusStateChanged ev)
    {
        // The latest report for each side wins; a nexus of anybody else is ignored.
        if (ev.Entity.PlayerId == gameService.PlayerId) lastPlayerNexusState = ev.NexusState;
        else if (ev.Entity.PlayerId == gameService.EnemyId) lastEnemyNexusState = ev.NexusState;
    }
}
