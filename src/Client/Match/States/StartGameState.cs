/*
 * Brings the scene from waiting for a match to a level ready for GameInitState. Load first runs
 * the training preparation if one is due, then waits for the match info, prepares the window,
 * waits for the game itself and lays out its map. LayOut serves both the preparation and the
 * match, so a training passes through it twice. The map controller is reinitialized with the new
 * bounds after each layout.
 */
using Engine;
using Halden.Combat.Biomes;
using Halden.Combat.Maps;
using Halden.Data;
using Halden.Match.Battle;
using Halden.Match.Training;
using Halden.Pve.Battle;
using Halden.Scenarios.Missions;
using Halden.Ui;
using Quillfen.Stratum.Logging;

namespace Halden.Match.States;

/// <summary>Waits until somebody says which match is played here, then lays out its level.</summary>
public sealed class StartGameState : LoadingState
{
    [ZInject] readonly BiomeController biomeController = null!;
    [ZInject] readonly CombatTutorialPresenter combatTutorialPresenter = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly GamePresenter gamePresenter = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly SurvivalGamePresenter survivalGamePresenter = null!;
    [ZInject] readonly MapTemplateFactory mapTemplateFactory = null!;
    [ZInject] readonly TrainingPresenter trainingPresenter = null!;

    bool isFurnished;

    protected override async Task Load(CancellationToken token)
    {
        EngineConsole.Log("=== Start Game ===");
        // The match may be known already: whoever wants to hear of it must stand by then.
        await Wait.NextFrame(token);
        if (gameService.IsPreparingTraining) await PrepareTraining(token);
        EngineConsole.Log("Wait a match info...");
        await Wait.Until(() => gameService.HasMatchInfo, token);
        EngineConsole.Log("Match info received!");
        await PrepareWindow(token);
        if (gameService.IsMission) await combatTutorialPresenter.LoadAndShowWindow(token);
        // Match info and the game are awaited separately, because the code below needs CurrentGame
        // to be set.
        await Wait.Until(() => gameService.HasGame, token);

        var game = gameService.CurrentGame!;
        var level = await LayOut(game, token);
        EngineConsole.Log($"Level bounds: {level.Map.Bounds}");
        mapController.Reinitialize([game.PlayerId, game.EnemyId], level.Map.Bounds);
        Parent.SwitchState<GameInitState>();
    }

    /// <summary>Lays the level out before there is a server, so that the player can build on it.</summary>
    async Task PrepareTraining(CancellationToken token)
    {
        guiController.CloseAll(UILayerEnum.Load);
        var game = gameService.CurrentGame!;
        EngineConsole.Log($"Training. Create a level ({game.MapId})...");
        var level = await LayOut(game, token);
        EngineConsole.Log("Training. Initialize...");
        // The map controller gets its players and bounds before the events go out, so that
        // handlers find it ready for this level.
        mapController.Reinitialize(game.PlayerIds, level.Map.Bounds);
        eventDispatcher.Trigger(new OnGameInit(level, game.PlayerId, game.PlayerIds));
        // Both events are raised here directly, without the states that raise them for a match.
        // Subscribers therefore hear them again when the match for this training begins.
        eventDispatcher.Trigger(new OnGameInitialized(level, game.PlayerId, game.PlayerIds));
        EngineConsole.Log("Training. Create UI...");
        // Once this window is shown, Load goes back to waiting for match info, and the player
        // builds in the meantime.
        await trainingPresenter.LoadAndShowWindow(token);
        guiController.CloseAll(trainingPresenter.Layer);
    }

    async Task<LevelModel> LayOut(GameModel game, CancellationToken token)
    {
        if (!isFurnished) await biomeController.InstantiateEnvironment(token);
        isFurnished = true; // The next opponent is awaited in the same forest.
        // The new level is made before the old one is disposed. If its creation fails, the game
        // keeps the level it had.
        var level = await CreateLevel(game.MapId, token);
        game.Level?.Dispose(); // A training has a level already, from its preparation.
        game.Level = level;
        return level;
    }

    async Task PrepareWindow(CancellationToken token)
    {
        // A window is left from a training's preparation or from an earlier wait for an opponent,
        // so none is loaded again. The training window is hidden here and shown again by
        // GameInitializedState.
        if (gamePresenter.IsLoaded || survivalGamePresenter.IsShown || trainingPresenter.IsShown)
        {
            guiController.CloseAll(UILayerEnum.Load, UILayerEnum.Main);
            if (trainingPresenter.IsShown) trainingPresenter.HideWindow();
            return;
        }
        var mode = gameService.GameMode;
        // IsDefined also rejects a number that matches no member of the enum.
        if (mode == GameModeEnum.Unknown || !Enum.IsDefined(mode)) throw new NotImplementedException($"Unknown game mode: {mode}");
        guiController.CloseAll(UILayerEnum.Load);
        // The window is only loaded at this point; it is shown when the match begins.
        if (mode == GameModeEnum.PvE) await survivalGamePresenter.LoadWindow(token);
        else await gamePresenter.LoadWindow(token);
    }

    async Task<LevelModel> CreateLevel(string mapId, CancellationToken token)
    {
        EngineConsole.Log($"Load map {mapId}");
        var maps = await gameDictionaryFactory.SpawnAsync<string, MapData>("maps", token);
        // An unknown map id ends the load with an exception before any map model is created.
        var data = maps.Data.GetValueOrDefault(mapId) ?? throw new ArgumentException($"Map not found: {mapId}");
        var map = new MapModel(mapId);
        await map.CreateMap(mapTemplateFactory, data);
        return new(map);
    }
}
