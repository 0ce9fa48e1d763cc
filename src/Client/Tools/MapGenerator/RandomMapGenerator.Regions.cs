using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Paths;

namespace Halden.Tools.MapGenerator;

// From the island to regions with borders between them, and gaps in the borders.
public sealed partial class RandomMapGenerator
{
    /// <summary>
    /// Chooses the start points of the regions: one for each disc of that diameter that fits into the land. The land
    /// counts as the next power of two, so maps of one size have the same number of regions, however ragged they are.
    /// </summary>
    List<MapCell> CreateStartPoints(int distanceBetweenRegions)
    {
        var land = map.Cells().Where(cell => map.At(cell) != seaValue).ToList();
        int radius = distanceBetweenRegions / 2;
        int wanted = (int)BitOperations.RoundUpToPowerOf2((uint)land.Count) / (int)(Math.PI * radius * radius);
        Demand(wanted > 0, "The land is too small for one region");
        List<MapCell> points = [random.AnyButLast(land)];
        while (points.Count < wanted)
            points.Add(GetRandomPointWithRadius(points[^1], distanceBetweenRegions, distanceBetweenRegions, points, [.. points], land));
        return points;
    }

    /// <summary>
    /// Finds land at a distance from one start point, and no nearer to the others. When no start point has such land both
    /// distances shrink; at 0 the start point itself will do, so the search ends.
    /// </summary>
    /// <param name="localStartPoints">Those that have not been tried with these distances.</param>
    MapCell GetRandomPointWithRadius(
        MapCell findPoint, int minDistance, int currentDistance,
        List<MapCell> allStartPoint, List<MapCell> localStartPoints, List<MapCell> allLandPoints)
    {
        while (true)
        {
            var candidates = allLandPoints.FindAll(cell =>
                (int)CellGrid.Distance(cell, findPoint) == currentDistance
                && allStartPoint.TrueForAll(point => CellGrid.Distance(cell, point) >= minDistance));
            if (candidates.Count > 0) return random.AnyButLast(candidates);
            localStartPoints.Remove(findPoint);
            if (localStartPoints.Count == 0)
            {
                localStartPoints = [.. allStartPoint];
                minDistance--;
                currentDistance--;
            }
            findPoint = random.AnyButLast(localStartPoints);
        }
    }

    void NoiseRegionPoints(List<MapCell> startPoints, int noiseRadius)
    {
        for (int i = 0; i < startPoints.Count; i++)
            startPoints[i] = random.AnyButLast(map.Square(startPoints[i], noiseRadius).Where(cell => map.At(cell) == landValue).ToList());
    }

    /// <summary>All regions grow at the same pace until they meet.</summary>
    void CreateRegions(List<MapCell> startPoints)
    {
        var growing = startPoints.Select((point, index) => new Region(map, point, firstRegionValue + index)).ToList();
        regions = [];
        for (int radius = 0; growing.Count > 0; radius++)
        {
            foreach (var region in growing)
                if (!region.FillWaveStep(radius))
                    regions.Add(region);
            growing.RemoveAll(regions.Contains);
        }
    }

    void FillingBorders()
    {
        foreach (var region in regions)
            foreach (var (x, y) in region.regionPoints)
                foreach (var beside in (ReadOnlySpan<MapCell>)[new(x - 1, y), new(x, y - 1), new(x + 1, y), new(x, y + 1)])
                    region.AddNeighboringRegion(beside, regions);

        foreach (var row in map.Cells().GroupBy(cell => cell.Y)) MarkChanges(row);
        foreach (var column in map.Cells().GroupBy(cell => cell.X)) MarkChanges(column);
        foreach (var region in regions) region.FillBorderWithWater();
    }

    /// <summary>Along a line of cells, the first cell of each new region becomes border.</summary>
    void MarkChanges(IEnumerable<MapCell> line)
    {
        int previous = seaValue;
        foreach (var cell in line)
        {
            int current = map.At(cell);
            if (previous is not (seaValue or borderValue) && current != seaValue && current != previous) map.Set(cell, borderValue);
            previous = current;
        }
    }

    /// <summary>Cuts a gap into the border along the way from each start point to those of its neighbours.</summary>
    void CreateTransitions()
    {
        int[,] owners = new int[map.Width, map.Height];
        owners.Set(map.Cells(), landValue);
        foreach (var region in regions) owners.Set(region.regionPoints, region.regionValue);

        var search = new AStar(new CellBox(new(0, 0), map.Width, map.Height), (_, _, cell) => map.At(cell) == seaValue, (_, _) => 1);
        foreach (var region in regions)
            foreach (var neighbour in region.neighboringRegions)
                foreach (var cell in search.FindPath(region.StartPoint, neighbour.StartPoint) ?? [])
                {
                    map.Set(cell, owners.At(cell));
                    CheckBorder(cell with { X = cell.X + 1 }, owners);
                    CheckBorder(cell with { Y = cell.Y + 1 }, owners);
                }
    }

    void CheckBorder(MapCell cell, int[,] owners)
    {
        if (map.At(cell) == borderValue) map.Set(cell, owners.At(cell));
    }
}
