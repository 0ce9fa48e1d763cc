using Halden.Combat.Maps;

namespace Server.Combat;

/// <summary>
/// The cheapest path of one side's pawns from every cell to the nearest of their goals. It is found on the map as that
/// side sees it, so that both sides choose alike among equal paths.
/// </summary>
/// <param name="goals">Asked again when a tower has come or gone, and after <see cref="Outdate"/>.</param>
/// <param name="towerCost">What a step onto a tower's cell costs; 0 closes such cells.</param>
sealed class PawnPaths(Field field, Side side, Func<IEnumerable<MapCell>> goals, int towerCost = 0)
{
    const int NoPath = -1, Unreached = int.MaxValue;

    readonly int count = field.Grid.Width * field.Grid.Height;
    readonly int[] next = new int[field.Grid.Width * field.Grid.Height], costs = new int[field.Grid.Width * field.Grid.Height];
    readonly PriorityQueue<int, (int Cost, int Cell)> open = new();
    int? fieldVersion;

    /// <summary>Grows whenever the paths are found anew.</summary>
    public int Version { get; private set; }
    public bool HasGoal { get; private set; }

    /// <summary>The goals have changed.</summary>
    public void Outdate() => fieldVersion = null;

    /// <summary>The cells after this one, into a goal. From a cell without a path it leads to the nearest with one.</summary>
    public IEnumerable<MapCell> From(MapCell cell)
    {
        Renew();
        int at = IndexOf(cell);
        if (costs[at] == Unreached && HasGoal)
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
        int found = next[IndexOf(cell)];
        return found == NoPath ? null : CellOf(found);
    }

    /// <summary>Finds the paths anew if they are out of date.</summary>
    public void Renew()
    {
        if (fieldVersion == field.Version) return;
        fieldVersion = field.Version;
        Version++;
        Array.Fill(next, NoPath);
        Array.Fill(costs, Unreached);
        foreach (int goal in goals().Select(IndexOf))
        {
            costs[goal] = 0;
            open.Enqueue(goal, (0, goal));
        }
        HasGoal = open.Count > 0;
        int width = field.Grid.Width;
        while (open.TryDequeue(out int cell, out var order))
        {
            if (order.Cost > costs[cell]) continue;
            if (cell + width < count) Reach(cell + width, cell);
            if (cell % width + 1 < width) Reach(cell + 1, cell);
            if (cell - width >= 0) Reach(cell - width, cell);
            if (cell % width > 0) Reach(cell - 1, cell);
        }
    }

    void Reach(int cell, int from)
    {
        int place = Turn(cell);
        int step = field.HasTower(place) ? towerCost : field.CostOf(place);
        if (step == 0 || costs[from] + step >= costs[cell]) return;
        costs[cell] = costs[from] + step;
        next[cell] = from;
        open.Enqueue(cell, (costs[cell], cell));
    }

    int Nearest(MapCell cell) =>
        Enumerable.Range(0, count).Where(index => costs[index] != Unreached).MinBy(index => CellOf(index).DistanceSquared(cell));

    int Turn(int index) => side.IsTurned ? count - 1 - index : index;
    int IndexOf(MapCell cell) => Turn(field.Grid.GetIndex(cell));
    MapCell CellOf(int index) => field.Grid.GetPosition(Turn(index));
}
