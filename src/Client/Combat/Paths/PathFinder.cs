/*
 * Chooses the obstacle rule and step cost for a unit's way and hands the search to a cached AStar.
 * The FindPath overloads narrow down to the one that picks a Finder by path type, player and move
 * type, creating it on first use. The Default type is tried first, and IgnoreTowers where that
 * finds nothing. Initialize must run before the match, since the events it subscribes to empty the
 * caches; a cached way is returned without asking again what is blocked.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Paths;

/// <summary>Ways of units over the map. What it found it remembers until a tower comes or goes.</summary>
public sealed partial class PathFinder : IInitializable, IDisposable
{
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly GameSettings settings = null!;

    /// <summary>Each is made when it is first asked.</summary>
    readonly Dictionary<(PathTypeEnum, PlayerId, MoveTypeEnum), Finder> finders = [];

    public void Initialize()
    {
        // A new match drops the finders themselves, not just their ways, because they were built
        // with the bounds of the map at that time.
        eventDispatcher.Subscribe<OnGameInit>(finders.Clear);
        eventDispatcher.Subscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Subscribe<OnEntityDestroyed>(OnEntityDestroyed);
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnGameInit>(finders.Clear);
        eventDispatcher.Unsubscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(OnEntityDestroyed);
    }

    /// <summary>Round the towers, else through them.</summary>
    public IPath<Vector2> FindPath(IMovable pawn, IEntity target)
    {
        // The target goes along so that its own cells do not block the unit that walks to it.
        var path = FindPath(pawn, target, pawn.Parent.Position, target.Position, PathTypeEnum.Default);
        if (path.IsValid) return path;
        EngineConsole.LogWarning($"Failed find path from {pawn.Parent} to {target}");
        // Obstacles other than towers still count here, so this way may be invalid too.
        return FindPath(pawn, null, pawn.Parent.Position, target.Position, PathTypeEnum.IgnoreTowers);
    }

    public IPath<Vector2> FindPath(IMovable pawn, Vector2 point) => FindPath(pawn, pawn.Parent.Position, point);

    public IPath<Vector2> FindPath(IMovable pawn, Vector2 begin, Vector2 end)
    {
        var path = FindPath(pawn, null, begin, end, PathTypeEnum.Default);
        return path.IsValid ? path : FindPath(pawn, null, begin, end, PathTypeEnum.IgnoreTowers);
    }

    public IPath<Vector2> FindPath(IMovable pawn, IEntity? target, Vector2 begin, Vector2 end, PathTypeEnum type) =>
        FindPath(pawn.Parent.PlayerId, begin, end, pawn.MoveType, type, pawn.Parent, target);

    public IPath<Vector2> FindPath(
        PlayerId playerId, Vector2 start, Vector2 end, MoveTypeEnum moveType, PathTypeEnum type, IEntity? parent, IEntity? target)
    {
        // IgnoreAll is exempt because its finder never looks at the move type.
        if (moveType == MoveTypeEnum.None && type != PathTypeEnum.IgnoreAll) throw new ArgumentException("What can't move has no path");
        // The cache inside a finder knows ways by start and end cell alone, so movers with
        // different obstacle rules must not share one.
        var key = (type, playerId, moveType);
        if (!finders.ContainsKey(key))
            finders[key] = type switch
            {
                PathTypeEnum.Default => new(playerId, moveType, mapController.Bounds, IsObstacle, GetTileWeight),
                PathTypeEnum.IgnoreTowers => new(default, moveType, mapController.Bounds, IsObstacleNoTower, GetTileWeight),
                PathTypeEnum.IgnoreAll => new(default, MoveTypeEnum.None, mapController.Bounds, Finder.IsObstacleIgnoreAll, GetWeight),
                _ => throw new NotImplementedException($"Unknown type {type}"),
            };
        return finders[key].FindPath(parent, target, start, end);
    }

    /// <summary>
    /// Asks whether the cell blocks any kind of movement, whoever moves.
    /// </summary>
    public bool IsObstacle(MapCell cell) => mapController.GetEntity(cell) is IObstacle { BlockTypes: not MoveTypeEnum.None };

    public bool IsObstacle(IEntity? pawn, IEntity? target, MapCell cell)
    {
        if (mapController.GetEntity(cell) is not (IObstacle obstacle and IEntity entity)) return false;
        // Without a mover there is no move type to compare, so each obstacle blocks.
        if (pawn == null) return true;
        // The move types are flags: an obstacle blocks when it shares at least one with the mover.
        // AStar exempts just the goal cell, so a target that covers several cells needs the
        // exception made here.
        return entity != target && pawn.GetModuleComponent<IMovable>() is { } mover && (obstacle.BlockTypes & mover.MoveType) != 0;
    }

    /// <summary>
    /// Unlike IsObstacle, a missing pawn means that nothing blocks.
    /// </summary>
    public bool IsObstacleNoTower(IEntity? pawn, IEntity? target, MapCell cell) =>
        mapController.GetEntity(cell) is { IsValid: true } and not ITower && pawn != null && IsObstacle(pawn, target, cell);

    /// <summary>
    /// A straight step costs 1 and a diagonal one 2, as much as two straight ones. The estimate in
    /// AStar, the sum of both axis distances, therefore never exceeds the real cost.
    /// </summary>
    public static float GetTileWeight(MapCell from, MapCell to) => from.DistanceSquared(to);

    /// <summary>Each step costs so much that the way with the fewest steps wins.</summary>
    public static float GetWeight(MapCell from, MapCell to) => 100 + GetTileWeight(from, to);

    void OnEntityCreated(OnEntityCreated created) => Forget(created.Entity);
    void OnEntityDestroyed(OnEntityDestroyed destroyed) => Forget(destroyed.Entity);

    void Forget(IEntity entity)
    {
        if (!entity.IsType(EntityTypeEnum.Obstacle)) return;
        // Every finder is reset, whichever player the entity belongs to: a new obstacle may cut a
        // remembered way, and a removed one may open a shorter way.
        foreach (var finder in finders.Values) finder.Reset();
    }

    /// <summary>The searches of one kind of mover, which remember their ways.</summary>
    public sealed class Finder(
        PlayerId playerId, MoveTypeEnum moveType, CellBox bounds, AStar.Obstacle isObstacle, Func<MapCell, MapCell, float> getWeight)
    {
        readonly AStarCached pathfinder = new(bounds, isObstacle, getWeight);

        public PlayerId PlayerId => playerId;
        public MoveTypeEnum MoveType => moveType;

        public IPath<Vector2> FindPath(IEntity? parent, IEntity? target, Vector2 start, Vector2 end) =>
            pathfinder.FindPath(parent, target, start, end);

        /// <summary>
        /// Needed for found ways only, as failed searches are not remembered and run again each
        /// time.
        /// </summary>
        public void Reset() => pathfinder.ClearCache();
        public bool IsObstacle(IEntity? parent, IEntity? target, MapCell cell) => isObstacle(parent, target, cell);
        public static bool IsObstacleIgnoreAll(IEntity? parent, IEntity? target, MapCell cell) => false;
    }
}
