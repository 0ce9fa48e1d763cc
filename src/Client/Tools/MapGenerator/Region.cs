using Halden.Combat.Maps;
using static Halden.Tools.MapGenerator.RandomMapGenerator;

namespace Halden.Tools.MapGenerator;

/// <summary>A part of a generated map's land. It grows from its start point and marks its cells with its value.</summary>
public sealed class Region(int[,] map, MapCell startPoint, int regionValue)
{
    /// <summary>In the order in which they were claimed.</summary>
    public readonly List<MapCell> regionPoints = [];
    public readonly List<Region> neighboringRegions = [];
    /// <summary>The cells of its shore, each once for every side that touches water.</summary>
    public readonly List<MapCell> borderWaterPoints = [];
    public readonly int regionValue = regionValue;
    /// <summary>0 for the nexus region, 1 for its neighbours, 2 for all others; -1 until the nexus is placed.</summary>
    public int distanceForNexus = -1;

    public MapCell StartPoint { get; set; } = startPoint;

    /// <summary>Claims the free land within a radius; false when there is none.</summary>
    public bool FillWaveStep(int radius)
    {
        var claimed = map.Square(StartPoint, radius)
            .Where(cell => cell.X < map.Width - 1 && cell.Y < map.Height - 1)
            .Where(cell => CellGrid.Distance(cell, StartPoint) <= radius && map.At(cell) == landValue)
            .ToList();
        regionPoints.AddRange(claimed);
        map.Set(claimed, regionValue);
        return claimed.Count > 0;
    }

    /// <summary>Notes the region that holds a cell. Water and land that nobody claimed are no neighbours.</summary>
    public void AddNeighboringRegion(MapCell point, List<Region> allRegions)
    {
        var other = allRegions.Find(region => region.regionValue == map.At(point));
        if (other != null && other != this && !neighboringRegions.Contains(other)) neighboringRegions.Add(other);
    }

    public void FillBorderWithWater()
    {
        foreach (var cell in regionPoints.Where(cell => map.At(cell) != borderValue))
        {
            int[] sides = [map.At(cell, -1, 0), map.At(cell, 1, 0), map.At(cell, 0, 1), map.At(cell, 0, -1)];
            borderWaterPoints.AddRange(sides.Where(side => side == seaValue).Select(_ => cell));
        }
    }
}
