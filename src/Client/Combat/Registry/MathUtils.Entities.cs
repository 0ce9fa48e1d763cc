using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Registry;

// The same questions about the entities of the running battle, as they are when the answer is walked.
public sealed partial class MathUtils(EntityService entityService)
{
    public IEnumerable<IEntity> Overlap(PhysicsCell center, float radius, IEntity? except = null, Predicate<IEntity>? predicate = null) =>
        Overlap(GetLiving(), center, radius, except, predicate);

    /// <summary>The modules of one kind that the entities in a circle have.</summary>
    /// <param name="layer">All entities stand on one layer.</param>
    public IEnumerable<T> Overlap<T>(PhysicsCell pos, int radius, T? except, Predicate<T>? predicate, int layer) where T : class =>
        Overlap(pos, radius)
            .Select(entity => entity.GetModuleComponent<T>()).OfType<T>()
            .Where(module => module != except && predicate?.Invoke(module) != false);

    public IEnumerable<IEntity> OverlapRect(
        PhysicsCell center, Vector2 size, IEntity? except = null, Predicate<IEntity>? predicate = null) =>
        OverlapRect(GetLiving(), center, size, except, predicate);

    public IEnumerable<IEntity> BoxOverlap(PhysicsCell center, PhysicsCell point, Vector2 radius, IEntity? except = null) =>
        BoxOverlap(GetLiving(), center, point, radius, except);

    IEnumerable<IEntity> GetLiving()
    {
        foreach (var entity in entityService.GetEntities(onlyValids: true)) yield return entity;
    }
}
