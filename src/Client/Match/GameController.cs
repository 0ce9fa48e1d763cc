using Engine;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Settings;
using Halden.Match.Commands;
using Halden.Match.States;
using Halden.Net;
using Halden.Ui;
using Halden.Ui.Load;
using Halden.Ui.Oops;
using Halden.Ui.Views;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match;

/// <summary>Says whether a player may use a card; with a position, whether he may play it there.</summary>
public delegate bool InputValidator(PlayerId playerId, ICard? card, MapCell? position);

/// <summary>Hosts one match in its scene: its clock, its end, and what holds for the whole match.</summary>
public sealed partial class GameController : IInitializable, ITickable, IDisposable
{
    /// <summary>Seconds by which the last blow may be late. The network mostly repeats a lost packet within this time.</summary>
    const double lastBlowTime = .25;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    [ZInject] readonly QvServerFacade server = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly StateMachine fsm = null!;

    readonly CancellationTokenSource cts = new();
    InputValidator? inputValidator;

    /// <summary>The match is being played.</summary>
    public bool IsGameRunning { get; set; }
    /// <summary>The player has given up. He is no longer connected to the combat server, and the match's end is awaited.</summary>
    public bool IsGivenUp { get; private set; }
    /// <summary>The card that the player is dragging from the hand.</summary>
    public CardId DragCard { get; set; }

    public void Initialize()
    {
        fsm.Add(new StartGameState())
            .Add(new GameInitState())
            .Add(new GameInitializedState())
            .Add(new GameLoopState())
            .Add(new GameEndState())
            .Add(new GameEndedState());
        commandServer.RegisterHandler<OnOpponentChangeZombieStateCommand>(OnOpponentChangeZombieState);
        eventDispatcher.Subscribe<OnGameTimerPause>(OnGameTimerPause);
        eventDispatcher.Subscribe<OnGameEnd>(OnGameEnd);
        eventDispatcher.Subscribe<OnRestart>(OnRestart);
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        fsm.SwitchState<StartGameState>();
    }

    public void Tick() => fsm.Service();

    public void Dispose()
    {
        cts.Cancel();
        commandServer.UnregisterHandler<OnOpponentChangeZombieStateCommand>(OnOpponentChangeZombieState);
        eventDispatcher.Unsubscribe<OnGameTimerPause>(OnGameTimerPause);
        eventDispatcher.Unsubscribe<OnGameEnd>(OnGameEnd);
        eventDispatcher.Unsubscribe<OnRestart>(OnRestart);
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        fsm.Dispose();
    }

    /// <summary>None while everything is allowed.</summary>
    public InputValidator? GetInputValidator() => inputValidator;
    public void SetInputValidator(InputValidator? validator) => inputValidator = validator;

    public void SetTimeLimit(bool hasLimit) => gameService.CurrentGame!.NoTimeLimit = !hasLimit;

    public void ToggleMana(bool enabled)
    {
        gameService.CurrentGame!.HasMana = enabled;
        foreach (var card in guiController.GetRoot().Object.GetBelow<BaseCardView>(inactive: true)) card.ToggleMana(enabled);
        eventDispatcher.Trigger<OnManaToggle>();
    }

    public void SetMobCapacity(PlayerId playerId, int amount)
    {
        gameService.GetPlayer(playerId).SetMobCapacity(amount);
        eventDispatcher.Trigger<OnMobCapabilityChanged>();
    }

    public void SetGameValid() => gameService.CurrentGame!.IsValid = true;

    /// <param name="forceReset">The match is forgotten; else its results are still to be shown.</param>
    public void SetGameInvalid(bool forceReset)
    {
        server.DisconnectFromCombat();
        if (gameService.CurrentGame is { } game) game.IsValid = false;
        if (!forceReset) return;
        eventDispatcher.Trigger<OnGameClear>();
        gameService.ResetGameInfo();
    }

    /// <summary>Leaves the match for the menu.</summary>
    public async Task ResetGame(bool immediate)
    {
        try
        {
            if (!immediate) await loadPresenter.TryLoadAndShowWindow(cts.Token);
            fsm.Dispose();
        }
        catch (Exception error) when (!cts.IsCancellationRequested)
        {
            await oopsPresenter.ShowFailure(error, nameof(GameController));
        }
    }

    /// <summary>Gives the match up. The server then reports its end like any other.</summary>
    public void ForceEndGame()
    {
        EngineConsole.Log("Force end game");
        IsGivenUp = true;
        server.DisconnectFromCombat();
    }

    void OnGameInit()
    {
        var game = gameService.CurrentGame!;
        startDelay = game.StartMatchDelay;
        duration = serverSettingsService.GetMatchDurationTime(gameService.GameMode, game.RegionId);
        if (gameService.GameMode != GameModeEnum.PvE) return;
        SetMobCapacity(game.PlayerId, serverSettingsService.GetMatchSettingsData(GameModeEnum.PvE).mobCapacity);
        game.HasFoG = true;
        eventDispatcher.Trigger<OnFogEnabled>();
    }

    void OnGameEnd(OnGameEnd ev) => EndGame(ev).Forget();

    /// <summary>
    /// The last blow may arrive after the news of the end, which has a connection of its own. And a match can end while it
    /// still loads: its end then waits until everything is loaded.
    /// </summary>
    async Task EndGame(OnGameEnd ev)
    {
        if (!ev.Immediate) await Wait.Seconds(lastBlowTime, Timing.Unscaled, cts.Token);
        await Wait.Until(() => gameService.IsValidGame, cts.Token);
        fsm.SwitchState<GameEndState>(ev.WinnerId, ev.Immediate);
    }

    void OnRestart() => SetGameInvalid(forceReset: true);

    void OnOpponentChangeZombieState(OnOpponentChangeZombieStateCommand command)
    {
        gameService.CurrentGame!.OpponentDisconnected = command.isZombie;
        eventDispatcher.Trigger<OnOpponentZombieStateChanged>();
    }
}
