/*
 * Takes a match from a laid-out level to running play. Load connects to the combat server, waits
 * for its start command, builds the battlefield from it, reports ready, and calls Begin once the
 * server has answered. Begin sets the clock, activates the entities, shows the window for the game
 * mode and switches to GameLoopState. The order matters, since each step uses what the one before
 * it has put in place.
 */
using System.Text;
using Engine;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Settings;
using Halden.Match.Battle;
using Halden.Match.Commands;
using Halden.Match.Training;
using Halden.Net;
using Halden.Pve.Battle;
using Halden.Scenarios.Mascot;
using Halden.Scenarios.Overlay;
using Halden.Services;
using Quillfen.Stratum.Logging;

namespace Halden.Match.States;

/// <summary>Connects to the combat server, builds the battlefield that it describes, and begins when all players are ready.</summary>
public sealed class GameInitializedState : LoadingState
{
    [ZInject] readonly BattlefieldLoader battlefieldLoader = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly ConnectionController connectionController = null!;
    [ZInject] readonly GamePresenter gamePresenter = null!;
    [ZInject] readonly MascotPresenter mascotPresenter = null!;
    [ZInject] readonly RandomService randomService = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly SurvivalGamePresenter survivalGamePresenter = null!;
    [ZInject] readonly TrainingPresenter trainingPresenter = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;
    [ZInject] readonly UserController userController = null!;

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== Game Initialized ===");
        // The wait starts before the connection is made, so a start command that arrives right
        // after connecting isn't missed.
        var snapshot = commandServer.WaitCommand<OnMatchStartCommand>(token);
        if (!await Connect(token)) return;
        EngineConsole.Log("Wait an opponent...");
        var start = await snapshot ?? throw new InvalidDataException("The battlefield can't be read");
        EngineConsole.Log("Opponent ready");
        // A new match has no saved data, so its bonus card is the default id.
        gameService.SetCustomDeck(start.deck, start.savedMatchData?.bonusCardSourceId ?? default);
        randomService.SetSeed(start.seed);
        await Build(start, token);

        EngineConsole.Log("Send ready and wait...");
        // Ready is sent only after the battlefield is built, and nothing is activated until the
        // server answers.
        await commandServer.SendCommandAndWait<OnServerReadyCommand>(new ClientReadyCommand { matchKey = gameService.AuthString }, token);
        EngineConsole.Log("All ready!");
        Begin(start);
    }

    /// <summary>False when the state has been left, or the fatal window is open already.</summary>
    async Task<bool> Connect(CancellationToken token)
    {
        const string cancelled = "Connect to game server failed: Token is cancelled";
        if (token.IsCancellationRequested)
        {
            EngineConsole.Log($"{cancelled} (1)");
            return false;
        }
        // Logs a cancellation that comes during the connection attempt. The using ends the
        // registration when this method returns.
        using var watch = token.Register(() => EngineConsole.Log($"{cancelled} (2)"));
        // The user id and the match's auth string are joined by a tilde and encoded as Base64: id
        // 12 and string ab are encoded from 12~ab.
        string authorization = Convert.ToBase64String(Encoding.UTF8.GetBytes($"{userController.UserId}~{gameService.AuthString}"));
        EngineConsole.Log($"Connect to game server {gameService.ServerAddress} {gameService.Backend}");
        commandServer.AddBackName(gameService.Backend);
        try
        {
            return await connectionController.ConnectToCombat(gameService.ServerAddress, gameService.Backend, authorization, token);
        }
        catch (OperationCanceledException) when (connectionController.IsCombatConnected())
        {
            EngineConsole.Log("Connected to server, but the state has changed. Don't wait an opponent.");
            return false;
        }
    }

    async Task Build(OnMatchStartCommand start, CancellationToken token)
    {
        EngineConsole.Log("Load game state...");
        // What a mission may dim and point at stands ready.
        if (gameService.IsMission)
        {
            // Shown and hidden again at once, which leaves the window loaded but out of sight.
            await tutorialPresenter.SafeLoadAndShowWindow(token);
            tutorialPresenter.HideWindow();
            await mascotPresenter.PreLoadWindow(token);
        }
        var game = gameService.CurrentGame!;
        eventDispatcher.Trigger(new OnGameInitialized(game.Level!, game.PlayerId, game.PlayerIds));
        await battlefieldLoader.Load(start);
    }

    void Begin(OnMatchStartCommand start)
    {
        var game = gameService.CurrentGame!;
        gameController.SetGameValid();
        // The clock of a resumed duel counts the play alone. Until that begins, it shows less than 0.
        bool isYetToBegin = game.IsPvPResume && start.savedMatchData == null;
        gameController.ResetTimer(isYetToBegin ? -serverSettingsService.GetMatchStartDelay(gameService.GameMode) : start.inGameTime);
        battlefieldLoader.Activate(start.savedMatchData);
        game.IsSavedMatch = start.savedMatchData != null;
        if (gameService.GameMode == GameModeEnum.PvE) survivalGamePresenter.ShowWindow();
        else if (gameService.GameMode == GameModeEnum.Training) trainingPresenter.ShowWindow();
        else gamePresenter.ShowWindow(game.IsPvPResume);
        eventDispatcher.Trigger(new OnGameStarted(game.Level!, game.PlayerId));
        Parent.SwitchState<GameLoopState>();
    }
}
