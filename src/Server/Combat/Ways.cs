using Halden.Combat.Maps;

namespace Server.Combat;

/// <summary>
/// The cheapest way of one side's walkers from every cell to the other castle. It is found in the side's own view of the
/// map, so that both sides choose alike among equal ways.
/// </summary>
sealed class Ways(Field field, Side side)
{
    const int NoWay = -1;

    readonly int count = field.Grid.Width * field.Grid.Height;
    int[] next = [];
    int version = -1;

    /// <summary>The cells from one to the castle, it among them. Who has no way goes straight to the nearest that has one.</summary>
    public IEnumerable<MapCell> From(MapCell cell)
    {
        Renew();
        var at = IndexOf(cell);
        if (next[at] == NoWay && field.TowerAt(cell) != side.Other.Nexus) yield return CellOf(at = Nearest(cell));
        while (next[at] != NoWay) yield return CellOf(at = next[at]);
    }

    public MapCell? After(MapCell cell)
    {
        Renew();
        return next[IndexOf(cell)] is not NoWay and var found ? CellOf(found) : null;
    }

    int Nearest(MapCell cell) =>
        Enumerable.Range(0, count).Where(index => next[index] != NoWay)
            .MinBy(index => CellOf(index) is var other ? (other.X - cell.X) * (other.X - cell.X) + (other.Y - cell.Y) * (other.Y - cell.Y) : 0);

    void Renew()
    {
        if (version == field.Version) return;
        version = field.Version;
        next = new int[count];
        Array.Fill(next, NoWay);
        var costs = new int[count];
        Array.Fill(costs, int.MaxValue);
        var open = new PriorityQueue<int, (int Cost, int Cell)>();
        foreach (var cell in side.Other.Nexus.Cells) open.Enqueue(IndexOf(cell), (costs[IndexOf(cell)] = 0, IndexOf(cell)));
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
