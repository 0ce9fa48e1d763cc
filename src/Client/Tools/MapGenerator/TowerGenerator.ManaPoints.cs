using Halden.Combat.Maps;
using Quillfen.Stratum.Logging;
using static Halden.Tools.MapGenerator.RandomMapGenerator;

namespace Halden.Tools.MapGenerator;

public sealed partial class TowerGenerator
{
    /// <summary>The most draws for each rule of additional mana points, since its regions may have no place left.</summary>
    const int mostManaDraws = 1000;

    /// <summary>The cells that are too near to a mana point for another one.</summary>
    readonly HashSet<MapCell> manaSafeZone = [];

    /// <summary>The first mana point lies just outside the ground that is kept free around the nexus.</summary>
    void FillNexusManaPoint()
    {
        var free = NexusRegion.regionPoints.FindAll(IsFree);
        Demand(free.Count > 0, "The nexus region has no place for a mana point");
        var ring = AroundNexus(randomMapSettings.nexusBuildArea + 1).Where(free.Contains).ToList();
        PlaceManaPoint(random.Any(ring.Count > 0 ? ring : free));
    }

    void FillManaPoints()
    {
        foreach (var region in OtherRegions)
        {
            if (FindManaPoint(region) is { } cell) PlaceManaPoint(cell);
            else EngineConsole.LogWarning("Can't found point for mana point");
        }
    }

    /// <summary>The start point if it will do. A region without a free cell makes do with a forbidden one that is empty.</summary>
    MapCell? FindManaPoint(Region region)
    {
        var cell = region.StartPoint;
        if (manaSafeZone.Contains(cell) && map.At(cell) != borderValue)
        {
            var apart = region.regionPoints.FindAll(other => !manaSafeZone.Contains(other) && map.At(other) != borderValue);
            if (apart.Count == 0) return null;
            cell = random.AnyButLast(apart);
        }
        var untried = region.regionPoints.Except([cell]).ToList();
        while (!IsFree(cell) && untried.Count > 0)
        {
            cell = random.AnyButLast(untried);
            untried.Remove(cell);
        }
        return map.At(cell) == landValue ? cell : null;
    }

    void FillAdditionalManaPoints()
    {
        foreach (var (distance, share) in randomMapSettings.additionalManaRules.Index())
        {
            var pool = regions.FindAll(region => region.distanceForNexus == distance);
            int wanted = (int)MathF.Round(share * pool.Count);
            for (int draw = 0; draw < mostManaDraws && wanted > 0 && pool.Count > 0; draw++)
                if (TryAdditionalManaPoint(pool))
                    wanted--;
        }
    }

    /// <summary>Draws a region, and its cells until one is free. A region that gets a mana point leaves the pool.</summary>
    /// <returns>Whether the attempt counts: a mana point was placed, or the region has no free cell.</returns>
    bool TryAdditionalManaPoint(List<Region> pool)
    {
        var region = random.Any(pool);
        List<MapCell> untried = [.. region.regionPoints];
        if (untried.Count == 0) return true;
        var cell = random.Any(untried);
        // A free first cell is passed over, which favours the crowded regions.
        if (IsFree(cell)) return false;
        while (!IsFree(cell))
        {
            untried.Remove(cell);
            if (untried.Count == 0) return true;
            cell = random.Any(untried);
        }
        if (manaSafeZone.Contains(cell)) return false;
        PlaceManaPoint(cell);
        pool.Remove(region);
        return true;
    }

    void PlaceManaPoint(MapCell cell)
    {
        towers.Set(cell, drelictValue);
        map.Set(cell, manaPointTile);
        Forbid(cell);
        manaSafeZone.UnionWith(map.Square(cell, randomMapSettings.manaSafeZone, 2 * manaPointTileArea));
    }
}
