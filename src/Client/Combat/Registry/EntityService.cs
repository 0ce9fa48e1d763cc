using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Services.Audio;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Registry;

/// <summary>
/// Every entity of the match, the destroyed ones too. Only here do they enter and leave the battlefield, and from here
/// the living ones act once a frame.
/// </summary>
public sealed class EntityService : ITickable, IDisposable
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;

    readonly Dictionary<EntityId, IEntity> entities = [];
    readonly List<ITower> nexuses = [];
    readonly Dictionary<PlayerId, int> mobCapacity = [];
    readonly EntityIdPrediction prediction = new();
    CancellationTokenSource life = new();
    // Replaced, never changed in place, so that a loop over the entities may create and destroy some.
    IEntity[] living = [];

    /// <summary>Ends with the battle. It goes into every wait and every run of parts that the battle starts.</summary>
    public CancellationToken Life => life.Token;

    /// <summary>In the order in which they came, for loops that run often.</summary>
    public ReadOnlySpan<IEntity> Living => living;

    /// <summary>The entities act in the order in which they came, after the server's commands and before the buffs.</summary>
    public void Tick()
    {
        if (!gameService.IsValidGame) return;
        foreach (var entity in living)
            if (entity is ITickable { } acting && entity.IsValid) Loop.Current.Try(static acting => acting.Tick(), acting);
    }

    /// <summary>Fails when a new entity would find its number or its ground taken, before anything of it exists.</summary>
    public void CheckFree(EntityId entityId, IEnumerable<MapCell> positions)
    {
        if (entities.ContainsKey(entityId)) throw new ArgumentException($"An entity with the id {entityId} exists already");
        foreach (var cell in positions)
            if (!mapController.IsFree(cell)) throw new InvalidOperationException($"No room for the entity {entityId} in {cell}");
    }

    public void AddEntity(IEntity entity)
    {
        entities.Add(entity.EntityId, entity);
        if (!entity.IsValid)
        {
            EngineConsole.Log($"Added dead entity {entity}");
            return;
        }
        living = [.. living, entity];
        if (entity is ITower tower)
        {
            if (tower.IsType(EntityTypeEnum.Nexus)) nexuses.Add(tower);
            mapController.AddEntity(tower);
            mapController.AddObstacle(tower);
        }
        else if (entity is IPawn pawn && gameService.GameMode == GameModeEnum.PvE && pawn.PlayerId == gameService.PlayerId)
            mobCapacity[pawn.PlayerId] = mobCapacity.GetValueOrDefault(pawn.PlayerId) + pawn.Capacity;
        eventDispatcher.Trigger(new OnEntityCreated(entity));
    }

    public void DestroyEntity(IEntity entity, IEntity? attacker, bool noEnergy)
    {
        if (!entity.IsValid) throw new ArgumentException("Can't destroy entity: Entity isn't valid");
        entity.DestroyerId = attacker?.EntityId ?? default;
        if (entity is IPawn pawn && mobCapacity.ContainsKey(pawn.PlayerId)) mobCapacity[pawn.PlayerId] -= pawn.Capacity;
        else if (entity is ITower tower)
        {
            if (!tower.IsHidden()) audioController.PlaySound(AudioConstant.towerDestroyKey);
            nexuses.Remove(tower);
            mapController.RemoveEntity(tower);
            mapController.RemoveObstacle(tower);
        }
        living = Array.FindAll(living, other => other != entity);
        var position = entity.Position;
        entity.Destroy();
        eventDispatcher.Trigger(new OnEntityDestroyed(entity, position, noEnergy));
    }

    /// <summary>Also one that was destroyed.</summary>
    public IEntity? GetEntity(EntityId entityId) => entities.GetValueOrDefault(entityId);

    /// <summary>In the order in which they came, as of now; entities may come and go meanwhile.</summary>
    public IEnumerable<IEntity> GetEntities(bool onlyValids) => onlyValids ? living.Where(Helper.IsValidEntity) : [.. entities.Values];

    public ITower? GetNexus(PlayerId playerId) => nexuses.Find(nexus => nexus.IsValid && nexus.PlayerId == playerId);
    public float GetMobCapacity(PlayerId playerId) => mobCapacity.GetValueOrDefault(playerId);

    public EntityId NextEntityId(CardId sourceId, MapCell cell, PlayerId playerId) =>
        prediction.NextEntityId(sourceId, Map.GetIndex(cell), playerId, Helper.GetPlayerFaction(gameService, playerId));

    /// <summary>Ends the battle: whatever it has started is cancelled, then its entities go.</summary>
    public void Clear()
    {
        EngineConsole.Log("Clear all entities");
        life.Cancel();
        // Also the dead ones, which are still seen as ruins.
        foreach (var entity in entities.Values) Loop.Current.Try(static entity => (entity as IDisposable)?.Dispose(), entity);
        life = new();
        living = [];
        entities.Clear();
        nexuses.Clear();
        mobCapacity.Clear();
    }

    public void Dispose() => life.Cancel();
}
