using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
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

    readonly Dictionary<(PathTypeEnum, MoveTypeEnum), AStarCached> finders = [];

    public void Initialize()
    {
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
        var path = FindPath(pawn, target, pawn.Parent.Position, target.Position, PathTypeEnum.Default);
        if (path.IsValid) return path;
        EngineConsole.LogWarning($"Failed find path from {pawn.Parent} to {target}");
        return FindPath(pawn, null, pawn.Parent.Position, target.Position, PathTypeEnum.IgnoreTowers);
    }

    public IPath<Vector2> FindPath(IMovable pawn, Vector2 point) => FindPath(pawn, pawn.Parent.Position, point);

    public IPath<Vector2> FindPath(IMovable pawn, Vector2 begin, Vector2 end)
    {
        var path = FindPath(pawn, null, begin, end, PathTypeEnum.Default);
        return path.IsValid ? path : FindPath(pawn, null, begin, end, PathTypeEnum.IgnoreTowers);
    }

    public IPath<Vector2> FindPath(IMovable pawn, IEntity? target, Vector2 begin, Vector2 end, PathTypeEnum type)
    {
        if (!finders.TryGetValue((type, pawn.MoveType), out var finder)) finders[(type, pawn.MoveType)] = finder = type switch
        {
            PathTypeEnum.Default => new(mapController.Bounds, IsObstacle, GetTileWeight),
            PathTypeEnum.IgnoreTowers => new(mapController.Bounds, static (_, _, _) => false, GetTileWeight),
            PathTypeEnum.IgnoreAll => new(mapController.Bounds, static (_, _, _) => false, static (from, to) => 100 + GetTileWeight(from, to)),
            _ => throw new NotImplementedException($"Unknown type {type}"),
        };
        return finder.FindPath(pawn.Parent, target, begin, end);
    }

    bool IsObstacle(IEntity? pawn, IEntity? target, MapCell cell) =>
        mapController.GetEntity(cell) is IObstacle obstacle and IEntity entity && entity != target
        && (pawn == null || pawn.GetModuleComponent<IMovable>() is { } mover && (obstacle.BlockTypes & mover.MoveType) != 0);

    static float GetTileWeight(MapCell from, MapCell to) => (from.X - to.X) * (from.X - to.X) + (from.Y - to.Y) * (from.Y - to.Y);

    void OnEntityCreated(OnEntityCreated created) => Forget(created.Entity);
    void OnEntityDestroyed(OnEntityDestroyed destroyed) => Forget(destroyed.Entity);

    void Forget(IEntity entity)
    {
        if (entity.IsType(EntityTypeEnum.Obstacle)) finders.Clear();
    }
}
