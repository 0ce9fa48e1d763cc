using Halden.Combat.Maps;
using static Halden.Tools.MapGenerator.RandomMapGenerator;

namespace Halden.Tools.MapGenerator;

/// <summary>Settles the regions of a generated map: the nexus in one; a mana point, a camp and a gate in each other.</summary>
/// <param name="map">Holds water, land and border. It is left with the values of the exported turf.</param>
/// <param name="regions">Is sorted here, so that the nexus region comes first.</param>
public sealed partial class TowerGenerator(int[,] map, List<Region> regions, RandomMapSettings randomMapSettings, Random random)
{
    // The values of entities: their places in the settings' table, from 1.
    public const int nexusValue = 1, drelictValue = 2, fortValue = 3, gateValue = 4;
    public const int nexusSize = 3, manaPointTileArea = 2;

    // The ground under entities, before and after the values are raised for the export.
    const int manaPointTile = 2, nexusTile = 4;
    const int groundTurf = 2, otherGroundTurf = 6, gateTurf = 7;

    static readonly NexusPosition[] anchors =
        [NexusPosition.Center, NexusPosition.LeftBottom, NexusPosition.LeftTop, NexusPosition.RightBottom, NexusPosition.RightTop];

    /// <summary>The value of the entity on each cell; 0 for none.</summary>
    public readonly int[,] towers = new int[map.Width, map.Height];
    /// <summary>1 where nothing more may be placed.</summary>
    public readonly int[,] forbiddenCells = new int[map.Width, map.Height];
    /// <summary>The cell indices of each camp: its fort, then its towers.</summary>
    public readonly List<int[]> camps = [];
    public readonly List<MapCell> gates = [];

    public enum NexusPosition { Center, LeftTop, RightTop, LeftBottom, RightBottom }

    /// <summary>The lowest cell of the nexus.</summary>
    public MapCell Nexus => NexusRegion.StartPoint;

    Region NexusRegion => regions[0];
    IEnumerable<Region> OtherRegions => regions.Skip(1);

    public void Generate()
    {
        FillingNexus();
        RemoveClosedPoints();
        FillingForbiddenCells();
        FillNexusManaSafeZone();
        FillNexusManaPoint();
        FillNexusSafeZone();
        FillManaPoints();
        FillRegionsGraph();
        FillAdditionalManaPoints();
        FillTowers();
        FixedMapValuesForExport();
        FillTileRegion(NexusRegion, []);
        FillGate();
    }

    /// <summary>The nexus stands in the region that begins nearest to the middle of the map, or of one of its quarters.</summary>
    void FillingNexus()
    {
        var anchor = AnchorOf(random.Any(anchors));
        var sorted = regions.OrderBy(region => CellGrid.Distance(anchor, region.StartPoint)).ToList();
        regions.Clear();
        regions.AddRange(sorted);
        towers.Set(Nexus, nexusValue);
        map.Set(AroundNexus(0), nexusTile);
    }

    MapCell AnchorOf(NexusPosition position)
    {
        int left = map.Width / 4, bottom = map.Height / 4;
        return position switch
        {
            NexusPosition.LeftTop => new(left, 3 * bottom),
            NexusPosition.RightTop => new(3 * left, 3 * bottom),
            NexusPosition.LeftBottom => new(left, bottom),
            NexusPosition.RightBottom => new(3 * left, bottom),
            _ => new(map.Width / 2, map.Height / 2),
        };
    }

    /// <summary>Land that nobody can reach from the nexus becomes border.</summary>
    void RemoveClosedPoints()
    {
        var reached = map.Flood(Nexus, cell => map.At(cell) is not (seaValue or borderValue));
        map.Set(map.Cells().Except(reached).Where(cell => map.At(cell) != seaValue), borderValue);
    }

    void FillingForbiddenCells() => Forbid(map.Cells().Where(cell => map.At(cell) != landValue));
    void FillNexusManaSafeZone() => Forbid(AroundNexus(randomMapSettings.nexusBuildArea));
    void FillNexusSafeZone() => Forbid(AroundNexus(randomMapSettings.minTowerDistanceForNexus));

    void FillRegionsGraph()
    {
        foreach (var region in regions) region.distanceForNexus = NexusRegion.neighboringRegions.Contains(region) ? 1 : 2;
        NexusRegion.distanceForNexus = 0;
    }

    void FixedMapValuesForExport()
    {
        foreach (var cell in map.Cells()) map[cell.X, cell.Y]++;
    }

    /// <summary>Every second region on a walk from neighbour to neighbour gets the other ground.</summary>
    void FillTileRegion(Region region, HashSet<Region> visited)
    {
        if (!visited.Add(region)) return;
        if (visited.Count % 2 == 0) map.Set(region.regionPoints.Where(cell => map.At(cell) == groundTurf), otherGroundTurf);
        foreach (var neighbour in region.neighboringRegions) FillTileRegion(neighbour, visited);
    }

    /// <summary>A gate stands on its region's shore, far from the nexus.</summary>
    void FillGate()
    {
        var gateFree = AroundNexus(randomMapSettings.portalSafeZone).ToHashSet();
        foreach (var region in OtherRegions)
        {
            var farthest = region.borderWaterPoints
                .Where(cell => towers.At(cell) == 0 && !gateFree.Contains(cell) && map.At(cell) != borderRockValue)
                .OrderByDescending(cell => CellGrid.Distance(cell, Nexus))
                .Take(Math.Max(1, randomMapSettings.gatesRandomCount))
                .ToList();
            if (farthest.Count == 0) continue;
            var gate = random.Any(farthest);
            gates.Add(gate);
            map.Set(gate, gateTurf);
            towers.Set(gate, gateValue);
        }
    }

    IEnumerable<MapCell> AroundNexus(int margin) => map.Square(Nexus, margin, nexusSize);
    bool IsFree(MapCell cell) => map.Contains(cell) && forbiddenCells.At(cell) == 0;
    void Forbid(params IEnumerable<MapCell> cells) => forbiddenCells.Set(cells, 1);
}
