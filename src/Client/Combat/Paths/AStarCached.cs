using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Paths;

/// <summary>
/// Remembers the ways it found, for both directions, until somebody clears them: whoever changes what is blocked does.
/// </summary>
public sealed class AStarCached(CellBox bounds, AStar.Obstacle isObstacle, Func<MapCell, MapCell, float> getWeight) : AStar(bounds, isObstacle, getWeight)
{
    readonly Dictionary<(MapCell, MapCell), (List<MapCell> Path, float Weight)> cache = [];

    public override float FindPath(IEntity? parent, IEntity? target, MapCell start, MapCell end, out List<MapCell>? result)
    {
        if (cache.TryGetValue((start, end), out var known))
        {
            result = known.Path;
            return known.Weight;
        }
        float weight = base.FindPath(parent, target, start, end, out result);
        if (result == null) return weight;
        cache[(start, end)] = (result, weight);
        cache[(end, start)] = ([.. Enumerable.Reverse(result)], weight);
        return weight;
    }

    public void ClearCache() => cache.Clear();
}
