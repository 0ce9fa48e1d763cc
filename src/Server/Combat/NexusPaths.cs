using Halden.Combat.Maps;

namespace Server.Combat;

/// <summary>
/// The cheapest path of one side's pawns from every cell to the other nexus. It is found on the map as that side
/// sees it, so that both sides choose alike among equal paths.
/// </summary>
sealed class NexusPaths(Field field, Side side)
{
    const int NoPath = -1;

    readonly int count = field.Grid.Width * field.Grid.Height;
    int[] next = [];
    int version = -1;

    /// <summary>The cells after this one, into the nexus. From a cell without a path it leads to the nearest with one.</summary>
    public IEnumerable<MapCell> From(MapCell cell)
    {
        Renew();
        var at = IndexOf(cell);
        if (next[at] == NoPath && field.TowerAt(cell) != side.Other.Nexus)
        {
            at = Nearest(cell);
            yield return CellOf(at);
        }
        while (next[at] != NoPath)
        {
            at = next[at];
            yield return CellOf(at);
        }
    }

    public MapCell? After(MapCell cell)
    {
        Renew();
        var found = next[IndexOf(cell)];
        return found == NoPath ? null : CellOf(found);
    }

    int Nearest(MapCell cell) =>
        Enumerable.Range(0, count).Where(index => next[index] != NoPath).MinBy(index => DistanceSquared(CellOf(index), cell));

    static int DistanceSquared(MapCell a, MapCell b) => (a.X - b.X) * (a.X - b.X) + (a.Y - b.Y) * (a.Y - b.Y);

    void Renew()
    {
        if (version == field.Version) return;
        version = field.Version;
        next = new int[count];
        Array.Fill(next, NoPath);
        var costs = new int[count];
        Array.Fill(costs, int.MaxValue);
        var open = new PriorityQueue<int, (int Cost, int Cell)>();
        foreach (var goal in side.Other.Nexus.Cells.Select(IndexOf))
        {
            costs[goal] = 0;
            open.Enqueue(goal, (0, goal));
        }
        while (open.TryDequeue(out var cell, out var order))
        {
            if (order.Cost > costs[cell]) continue;
            foreach (var neighbour in Around(cell))
            {
                var place = Turn(neighbour);
                if (!field.IsFree(place) || order.Cost + field.CostOf(place) >= costs[neighbour]) continue;
                costs[neighbour] = order.Cost + field.CostOf(place);
                next[neighbour] = cell;
                open.Enqueue(neighbour, (costs[neighbour], neighbour));
            }
        }
    }

    IEnumerable<int> Around(int cell)
    {
        var width = field.Grid.Width;
        if (cell + width < count) yield return cell + width;
        if (cell % width + 1 < width) yield return cell + 1;
        if (cell - width >= 0) yield return cell - width;
        if (cell % width > 0) yield return cell - 1;
    }

    int Turn(int index) => side.IsTurned ? count - 1 - index : index;
    int IndexOf(MapCell cell) => Turn(field.Grid.GetIndex(cell));
    MapCell CellOf(int index) => field.Grid.GetPosition(Turn(index));
}
