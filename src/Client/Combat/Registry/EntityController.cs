/*
 * Sets up and clears the battlefield on match events, and lets callers await a tower or spell that
 * the server creates. A request first registers a wait under the player's id, then sends its
 * command; OnEntityCreated completes that wait, whether the entity comes before or after the
 * server's answer. Waits have a time limit and end with the battle. Presets of a level go straight
 * to the tower factory instead. Initialize must run before a wait begins, or no created entity
 * would reach it.
 */
using Engine;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Services;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Registry;

/// <summary>Ties the registry to the match: fills and empties the field, and waits for what the server creates.</summary>
public sealed class EntityController : IInitializable, IDisposable
{
    /// <summary>
    /// In seconds of the scaled clock; the command's answer and the entity are timed separately.
    /// </summary>
    const float patience = 30;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly ConnectionController connectionController = null!;
    [ZInject] readonly EnergyController energyController = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly RandomService randomService = null!;
    [ZInject] readonly TowerFactory towerFactory = null!;
    [ZInject] readonly Data.Cards.CardService cardService = null!;

    /// <summary>
    /// One open wait for each player and kind, so a tower and a spell can be awaited at once.
    /// </summary>
    readonly Dictionary<PlayerId, TaskCompletionSource<IEntity?>> waitTowers = [], waitSpells = [];

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnGameInitialized>(OnGameInitialized);
        eventDispatcher.Subscribe<OnGameClear>(OnGameClear);
        eventDispatcher.Subscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Subscribe<OnEntityDestroy>(OnEntityDestroy);
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnGameInitialized>(OnGameInitialized);
        eventDispatcher.Unsubscribe<OnGameClear>(OnGameClear);
        eventDispatcher.Unsubscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Unsubscribe<OnEntityDestroy>(OnEntityDestroy);
    }

    /// <summary>
    /// The player's next tower, whichever it is; none when the wait is stopped. Is cancelled when none comes in time;
    /// two waits at once fail.
    /// </summary>
    public Task<IEntity?> WaitTower(PlayerId playerId) => WaitNext(waitTowers, playerId);
    public Task<IEntity?> WaitSpell(PlayerId playerId) => WaitNext(waitSpells, playerId);
    public void StopWaitTower(PlayerId playerId) => StopWait(waitTowers, playerId);
    public void StopWaitSpell(PlayerId playerId) => StopWait(waitSpells, playerId);

    /// <summary>Asks the server for a tower of this player. The answer and the tower come in any order.</summary>
    public Task<(bool IsCommitted, IEntity? Created)> RequestTower(PlayerId playerId, IData command) =>
        Request(WaitTower(playerId), command, () => StopWaitTower(playerId));

    public Task<(bool IsCommitted, IEntity? Created)> RequestSpell(PlayerId playerId, IData command) =>
        Request(WaitSpell(playerId), command, () => StopWaitSpell(playerId));

    /// <summary>Builds a tower that nobody pays for, next to any tower that can feed it unless its parent is given.</summary>
    public Task<ITower?> CreateEntity(TowerParameters par)
    {
        // A parent is chosen only for a tower whose energy node isn't a root: a random one of the
        // nodes that can connect. If there is none, the factory gets the default parent.
        if (par.ParentId == default && par.Model.GetEnergyNode() is { IsRoot: false })
        {
            var nodes = energyController.FindConnectNodes(Map.CellToWorld2D(par.Cell), par.PlayerId).Select(found => found.Node);
            if (nodes.OrderBy(_ => randomService.GetValue(usePool: false)).FirstOrDefault() is { } node) par = par with { ParentId = node.EntityId };
        }
        return towerFactory.Spawn(par, isFree: true);
    }

    public Task CreateAndActivateEntities(LevelModel level) => CreateAndActivateEntities(level.Map.Entities);

    public async Task CreateAndActivateEntities(IEnumerable<EntityTileInfo> presets)
    {
        // One after another, because a parent is looked up on the map by its cell. With Order 0
        // for the parent and 1 for the child, the parent's creation has ended when the child asks.
        foreach (var preset in presets.OrderBy(preset => preset.Order))
        {
            var owner = preset.Faction switch
            {
                FactionEnum.Neutral => Constants.noPlayer,
                FactionEnum.Player => gameService.PlayerId,
                FactionEnum.Enemy => gameService.EnemyId,
                _ => throw new ArgumentException($"Unknown faction: {preset.Faction}"),
            };
            // Without a parent the id stays default, which lets CreateEntity choose one.
            var parent = preset.ParentPosition is { } cell ? mapController.GetEntity(cell) : null;
            var tower = await CreateEntity(new(cardService.GetTower(preset.CardId), preset.Position, owner)
            {
                EntityId = preset.EntityId,
                ParentId = parent?.EntityId ?? default,
                IsNexus = preset.IsNexus,
                Level = TowerFactory.OwnLevel,
            });
            if (tower is { IsActive: false }) tower.Activate();
        }
    }

    /// <summary>
    /// Add throws if the player waits already, and as this method isn't async, the caller gets that
    /// at once. Request is then not entered, so its finally can't withdraw the first wait.
    /// </summary>
    Task<IEntity?> WaitNext(Dictionary<PlayerId, TaskCompletionSource<IEntity?>> waits, PlayerId playerId)
    {
        var created = new TaskCompletionSource<IEntity?>();
        waits.Add(playerId, created);
        return Patiently(created.Task.WaitAsync);
    }

    static void StopWait(Dictionary<PlayerId, TaskCompletionSource<IEntity?>> waits, PlayerId playerId)
    {
        // Only whoever removes the entry completes the source, since a second SetResult would
        // throw.
        if (waits.Remove(playerId, out var wait)) wait.SetResult(null);
    }

    /// <param name="created">Begun before the request is sent: a second wait at the same time fails there, so no mana is taken.</param>
    async Task<(bool IsCommitted, IEntity? Created)> Request(Task<IEntity?> created, IData command, Action stopWait)
    {
        try
        {
            bool isCommitted = await Patiently(token => commandServer.SendCommandWithTransaction(command, token));
            // An entity that came ahead of the answer is returned at once. After a refusal nothing
            // is awaited.
            return (isCommitted, isCommitted ? await created : null);
        }
        finally
        {
            // A refusal or a timeout leaves the entry behind, and it would make the player's next
            // request fail. After success it is gone already, and stopping could end a newer wait
            // of the same player.
            if (!created.IsCompletedSuccessfully) stopWait();
        }
    }

    async Task<T> Patiently<T>(Func<CancellationToken, Task<T>> wait)
    {
        // Life is read for each wait, since EntityService replaces it when it clears the battle.
        using var waiting = CancellationTokenSource.CreateLinkedTokenSource(entityService.Life);
        try
        {
            GiveUp(waiting).Forget();
            return await wait(waiting.Token);
        }
        finally
        {
            // Also stops GiveUp, which would otherwise go on polling after the wait has ended.
            waiting.Cancel();
        }
    }

    /// <summary>Counts anew when a lost connection is back: what was sent before is answered only then.</summary>
    async Task GiveUp(CancellationTokenSource waiting)
    {
        double end = clock.Scaled + patience;
        await Wait.Until(() =>
        {
            // A wait begun at 100 ends at 130; if the connection was last seen interrupted at 120,
            // it ends at 150.
            if (connectionController.IsCombatInterrupted) end = clock.Scaled + patience;
            return clock.Scaled >= end;
        }, waiting.Token);
        waiting.Cancel();
    }

    void OnGameInitialized(OnGameInitialized game)
    {
        foreach (var obstacle in game.Level.Map.Obstacles) mapController.AddObstacle(obstacle);
        foreach (var turf in game.Level.Map.Turf) mapController.AddTurf(turf);
        // The handler returns without waiting for the presets to stand.
        if (gameService is { GameMode: GameModeEnum.Training, IsValidGame: false }) CreateAndActivateEntities(game.Level).Forget();
    }

    void OnGameClear()
    {
        // Comes first: it cancels the open waits and disposes the entities before their map is set
        // up anew. Without a current game the map isn't reinitialized.
        entityService.Clear();
        if (gameService.CurrentGame is { Level.Map.Bounds: var bounds } game) mapController.Reinitialize(game.PlayerIds, bounds);
    }

    void OnEntityCreated(OnEntityCreated created)
    {
        var waits = created.Entity switch { ITower => waitTowers, Spell => waitSpells, _ => null };
        // The entry goes before the result is set, so that code resumed by it can register the
        // player's next wait.
        if (waits != null && waits.Remove(created.Entity.PlayerId, out var wait)) wait.SetResult(created.Entity);
    }

    void OnEntityDestroy(OnEntityDestroy request)
    {
        // Only asks the server; the entity isn't touched here.
        if (entityService.GetEntity(request.EntityId) != null)
            commandServer.SendCommandAndForget(new DebugDestroyEntityCommand(request.EntityId)).Forget();
        else EngineConsole.LogError($"Entity {request.EntityId} not found");
    }
}
