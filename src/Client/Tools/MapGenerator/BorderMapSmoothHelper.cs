using Halden.Combat.Maps;
using static Halden.Tools.MapGenerator.RandomMapGenerator;

namespace Halden.Tools.MapGenerator;

/// <summary>Straightens the borders between regions, and decorates what nobody can walk on.</summary>
public static class BorderMapSmoothHelper
{
    /// <summary>Afterwards the grid holds only water, land and border, and no region holds a border cell.</summary>
    public static void Smooth(int[,] map, List<Region> regions, int borderValue)
    {
        bool IsBorder(MapCell cell, int dx = 0, int dy = 0) => map.At(cell, dx, dy) == borderValue;
        bool IsLand(MapCell cell, int dx = 0, int dy = 0) => !IsBorder(cell, dx, dy) && map.At(cell, dx, dy) != seaValue;

        // Each pass sees its own changes.
        Action<MapCell>[] passes = [CloseDiagonalGap, FillInnerCorner, RemoveLoneBorder, LeadToWater, CloseGapAlongWater];
        foreach (var pass in passes)
            foreach (var cell in map.InnerCells())
                pass(cell);
        foreach (var region in regions)
        {
            region.regionPoints.RemoveAll(cell => IsBorder(cell));
            map.Set(region.regionPoints, landValue);
        }

        void CloseDiagonalGap(MapCell cell)
        {
            if (cell.X == 0 || !IsBorder(cell) || IsBorder(cell, -1, 0) || IsBorder(cell, 0, -1)) return;
            if (IsBorder(cell, -1, -1) || IsBorder(cell, 1, 1)) map[cell.X - 1, cell.Y] = borderValue;
        }

        void FillInnerCorner(MapCell cell)
        {
            if (!IsLand(cell) || !IsBorder(cell, -1, 0) || !IsBorder(cell, 0, -1)) return;
            bool isCorner = !IsBorder(cell, -1, -1) && !IsBorder(cell, 1, 1) && !IsBorder(cell, 0, 1);
            bool isNotch = IsBorder(cell, 0, 1) && !IsBorder(cell, 1, 0);
            if (isCorner || isNotch) map.Set(cell, borderValue);
        }

        void RemoveLoneBorder(MapCell cell)
        {
            if (IsBorder(cell) && !map.Around(cell).Any(other => IsBorder(other))) map.Set(cell, landValue);
        }

        void LeadToWater(MapCell cell)
        {
            if (cell.Y == 0 || !IsLand(cell) || !IsBorder(cell, -1, 0) || map.At(cell, 1, 0) != seaValue) return;
            if (!IsBorder(cell, 0, -1) && !IsBorder(cell, 0, 1)) map.Set(cell, borderValue);
        }

        void CloseGapAlongWater(MapCell cell)
        {
            if (cell.Y == 0 || map.At(cell) != seaValue) return;
            if (IsBorder(cell, 1, -1) && !IsBorder(cell, 1, 0) && IsLand(cell, 0, -1)) map[cell.X + 1, cell.Y] = borderValue;
            if (IsBorder(cell, 1, 1) && !IsBorder(cell, 1, 0) && IsLand(cell, 0, 1)) map[cell.X, cell.Y + 1] = borderValue;
        }
    }

    /// <summary>Floods the borders that touch the water. The grid has its exported values by now, each raised by 1.</summary>
    public static void SmoothWater(int[,] map, int x, int y, HashSet<MapCell> alreadyWater, int borderValue)
    {
        bool Floods(MapCell cell) => !alreadyWater.Contains(cell) && (map.At(cell) == waterValue || map.At(cell) == borderValue + 1);

        var flooded = map.Flood(new(x, y), Floods);
        map.Set(flooded, waterValue);
        alreadyWater.UnionWith(flooded);
    }

    public static void ReplaceWaterToBorder(int[,] map, int replaceBorderValue) =>
        map.Set(map.Cells().Where(cell => map.At(cell) == waterValue), replaceBorderValue);

    /// <summary>Turns walls of rock into water by chance, each as a whole.</summary>
    public static void ReplaceRocksToWater(int[,] map, int borderValue, int borderWater, int rocksToWaterPercent, Random random)
    {
        var groups = new List<List<MapCell>>();
        foreach (var cell in map.Cells())
            if (map.At(cell) == borderValue && !ContainsBorder(groups, cell.X, cell.Y))
                groups.Add(WaveSort(map, cell, borderValue));
        foreach (var group in groups)
            if (random.Percent() < rocksToWaterPercent)
                map.Set(group, borderWater);
    }

    public static bool ContainsBorder(List<List<MapCell>> border, int x, int y) => border.Exists(group => group.Contains(new(x, y)));

    /// <summary>Collects the obstacles that get no tree: those at the grid's edge and those near to anything else.</summary>
    public static void CreateSafeZonForTree(
        int[,] map, HashSet<MapCell> treeSafeZone, int borderObstacleValue, int minTreeDistance, int minTreeDistanceForEnv)
    {
        var obstacles = map.Cells().Where(cell => map.At(cell) == borderObstacleValue);
        for (int distance = 1; distance <= minTreeDistance; distance++)
            treeSafeZone.UnionWith(obstacles.Where(cell => IsAtEdge(cell.X, map.Width) || IsAtEdge(cell.Y, map.Height) || IsNearOther(cell, distance)));

        bool IsAtEdge(int place, int length) =>
            place < minTreeDistanceForEnv
            || place > length - minTreeDistance - 1
            || place > Math.Max(minTreeDistanceForEnv, length - minTreeDistanceForEnv);

        bool IsNearOther(MapCell cell, int distance) =>
            cell.X - distance >= 1 && IsOther(cell with { X = cell.X - distance })
            || IsOther(cell with { X = cell.X + distance })
            || IsOther(cell with { Y = cell.Y + distance })
            || IsOther(cell with { Y = cell.Y - distance });

        bool IsOther(MapCell cell) => map.Contains(cell) && map.At(cell) != borderObstacleValue;
    }

    /// <summary>Turns obstacles outside the safe zone into trees by chance.</summary>
    /// <param name="waterValue">Water gets no decoration so far.</param>
    /// <param name="rocksToWaterFillPercent">The chance of a tree.</param>
    public static void CreateDecorEnvironment(
        int[,] map, HashSet<MapCell> treeSafeZone, int borderObstacleValue, int borderTreeValue, int waterValue,
        int rocksToWaterFillPercent, Random random)
    {
        var free = map.Cells().Where(cell => map.At(cell) == borderObstacleValue && !treeSafeZone.Contains(cell)).ToList();
        foreach (var cell in free)
            if (random.Percent() < rocksToWaterFillPercent)
                map.Set(cell, borderTreeValue);
        map.Set(treeSafeZone.Where(cell => SmoothPoints(map, free, cell, borderTreeValue) == 0), borderObstacleValue);
    }

    /// <summary>1 for a free cell that has got a tree, else 0.</summary>
    public static int SmoothPoints(int[,] map, List<MapCell> freeCell, MapCell pos, int borderTreeValue) =>
        map.At(pos) == borderTreeValue && freeCell.Contains(pos) ? 1 : 0;
}
