using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Data;
using Halden.Match.Training;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>The player builds a board for both sides without a server; only then is the server asked for a match on it.</summary>
public sealed class StartTrainingState : DirectStartState
{
    [ZInject] readonly MapController mapController = null!;

    string mapId = "";
    EntityTileInfo[] createdEntities = [];

    public override Type[] Transitions => [typeof(RestartState), typeof(GameState)];

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== START TRAINING STATE ===");
        mapId = (string)args[0];
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Subscribe<OnTrainingPrepareLoadState>(OnTrainingPrepareLoadState);
        base.Enter(prevState, args);
    }

    public override void Exit(State? nextState, object[] args)
    {
        base.Exit(nextState, args);
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Unsubscribe<OnTrainingPrepareLoadState>(OnTrainingPrepareLoadState);
    }

    protected override async Task Load(CancellationToken token)
    {
        gameService.SetGameMode(GameModeEnum.Training);
        gameService.SetMatchMakingInfo(null);
        Describe(mapId, isGenerated: false);
        var prepared = eventDispatcher.WaitTrigger<OnTrainingPrepareEnd>(token);
        await loadPresenter.LoadAndShowWindow(token);
        await OpenScene(token);
        await prepared;

        var entityService = TheGame.GetClass<EntityService>();
        createdEntities = ToPresets([.. entityService.GetEntities(onlyValids: true)]);
        var request = new StartTrainingCommand { map = MapData.CreateFromCurrent(entityService, gameService) };
        var answer = await Ask<OnTrainingStartCommand>(request, token);
        SetConnection(answer.backend, answer.match.matchKey);
        eventDispatcher.Trigger<OnGameClear>();
    }

    /// <summary>The towers keep their ids, under which the server is told of them.</summary>
    EntityTileInfo[] ToPresets(IEntity[] board) =>
        [.. new TrainingMapData("", mapId, board, gameService).GetPresets().Zip(board, (preset, entity) => preset with { EntityId = entity.EntityId })];

    /// <summary>The level is laid out a second time for the match, with the prepared board in place of the map's own towers.</summary>
    void OnGameInit(OnGameInit ev)
    {
        if (gameService.HasMatchInfo) ev.Level.Map.Entities = createdEntities;
    }

    void OnTrainingPrepareLoadState(OnTrainingPrepareLoadState ev)
    {
        eventDispatcher.Trigger<OnGameClear>();
        var map = gameService.CurrentGame!.Level!.Map;
        foreach (var obstacle in map.Obstacles) mapController.AddObstacle(obstacle);
        foreach (var turf in map.Turf) mapController.AddTurf(turf);
        TheGame.GetClass<EntityController>().CreateAndActivateEntities(ev.Map.GetPresets()).Forget();
    }
}
