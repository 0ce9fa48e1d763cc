/*
 * Scatters random land over the grid and reshapes it in place into joined land without enclosed
 * sea. GenerateInternal runs FillMap, SmoothMap, RemoveNoise, MergeIslands and WaveSmooth in that
 * order on the shared map. WaveSmooth must follow MergeIslands, because causeways can close off
 * sea, which its flood from (0, 0) then misses and turns into land.
 */
using Halden.Combat.Maps;

namespace Halden.Tools.MapGenerator;

// From noise to one island without lakes.
public sealed partial class RandomMapGenerator
{
    const int largestDroppedIsland = 10;

    void FillMap(int restrictMapZone)
    {
        // Cells in the edge zone are not written and keep the 0 of a new array, which is seaValue.
        foreach (var cell in InsideEdge(restrictMapZone))
            map.Set(cell, random.Percent() >= randomPercent ? landValue : seaValue);
    }

    /// <summary>Each cell follows the majority of its eight neighbours.</summary>
    void SmoothMap(int restrictMapZone)
    {
        foreach (var cell in InsideEdge(restrictMapZone))
        {
            int land = CountAround(cell, landValue);
            // Exactly 4 leaves the cell as it is. Changes show at once, so later cells count
            // neighbours that are already smoothed.
            if (land != 4) map.Set(cell, land > 4 ? landValue : seaValue);
        }
    }

    void RemoveNoise()
    {
        foreach (var cell in map.Cells())
            if (CountAround(cell, landValue) < 3)
                map.Set(cell, seaValue);
        // Counts on what the first pass left, so land that just sank is sea here.
        foreach (var cell in map.Cells())
            if (CountAround(cell, seaValue) < 3)
                map.Set(cell, landValue);
    }

    /// <summary>Small islands sink; each of the others gets two causeways to the biggest.</summary>
    void MergeIslands()
    {
        var islands = new List<List<MapCell>>();
        foreach (var cell in map.InnerCells())
        {
            if (map.At(cell) == seaValue || islands.Exists(known => known.Contains(cell))) continue;
            var island = WaveSort(map, cell, landValue);
            // 10 cells sink, 11 stay. Sinking at once lets the scan skip the island's other cells
            // as sea.
            if (island.Count > largestDroppedIsland) islands.Add(island);
            else map.Set(island, seaValue);
        }
        var biggest = islands.MaxBy(island => island.Count) ?? throw new InvalidOperationException("The map has no land");
        foreach (var island in islands.Where(island => island != biggest))
        {
            // Limit moves on only when X and Y are both further: of (0, 0), (5, 0), (1, 1) it
            // gives (1, 1) for direction 1.
            SetLineBetweenTwoPoints(Limit(island, 1), Limit(biggest, 1));
            SetLineBetweenTwoPoints(Limit(island, -1), Limit(biggest, -1));
        }
    }

    /// <summary>A cell far towards the upper right (1) or the lower left (-1).</summary>
    static MapCell Limit(List<MapCell> island, int direction) =>
        island.Aggregate((limit, cell) => direction * (cell.X - limit.X) > 0 && direction * (cell.Y - limit.Y) > 0 ? cell : limit);

    void SetLineBetweenTwoPoints(MapCell from, MapCell to)
    {
        int dx = to.X - from.X, dy = to.Y - from.Y;
        int longSide = Math.Max(Math.Abs(dx), Math.Abs(dy)), shortSide = Math.Min(Math.Abs(dx), Math.Abs(dy));
        var diagonalStep = new MapCell(Math.Sign(dx), Math.Sign(dy));
        var plainStep = Math.Abs(dx) > Math.Abs(dy) ? diagonalStep with { Y = 0 } : diagonalStep with { X = 0 };
        var cell = from;
        // From (0, 0) to (4, 2) the counter starts at 2 and the line takes (0, 0), (1, 1), (2, 1),
        // (3, 2), (4, 2); the <= includes the end cell.
        for (int i = 0, counter = longSide / 2; i <= longSide; i++)
        {
            map.Set(cell, landValue);
            counter += shortSide;
            var step = counter >= longSide ? diagonalStep : plainStep;
            if (counter >= longSide) counter -= longSide;
            cell = new(cell.X + step.X, cell.Y + step.Y);
        }
    }

    /// <summary>Lakes become land.</summary>
    void WaveSmooth() => map.Set(map.InnerCells().Except(WaveSort(map, new(0, 0), seaValue)), landValue);

    IEnumerable<MapCell> InsideEdge(int zone) =>
        map.Cells().Where(cell => cell.X >= zone && cell.Y >= zone && cell.X < map.Width - zone && cell.Y < map.Height - zone);

    int CountAround(MapCell cell, int value) => map.Around(cell).Count(other => map.At(other) == value);
}
