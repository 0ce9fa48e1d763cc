/*
 * Compares the time of the game's AStar with that of a plain search over the same random grid,
 * from near one corner to near the opposite one. The constructor fills the grid, and both searches
 * ask IsBlocked about cells and take their costs from Step, so they solve the same problem. Take
 * first makes sure that each of them finds a way, then times them side by side.
 */
using Halden.Combat.Maps;
using Halden.Combat.Paths;

namespace Bench.Client;

/// <summary>A way across a map of 100 x 100 cells, a fifth of them blocked. Peer: a plain search by Dijkstra.</summary>
sealed class BattlePath : IMeasure
{
    const int side = 100;
    static readonly MapCell start = new(2, 2), goal = new(side - 3, side - 3);

    readonly bool[] blocked = new bool[side * side];

    public BattlePath()
    {
        // The fixed seed gives the same map in each run, so that figures can be compared.
        var random = new Random(3);
        for (int i = 0; i < blocked.Length; i++) blocked[i] = random.Next(5) == 0;
        // Both ends are cleared after the filling, since either may have been drawn as blocked.
        blocked[goal.Y * side + goal.X] = false;
        blocked[start.Y * side + start.X] = false;
    }

    public string Name => "battle.path";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        var search = new AStar(new(default, side, side), (_, _, cell) => IsBlocked(cell), Step);
        if (search.FindPath(start, goal) == null || double.IsInfinity(Dijkstra())) throw new InvalidOperationException("There is no way.");
        var (ours, theirs) = watch.Compare(() => search.FindPath(start, goal), () => Dijkstra());
        return (ours / 1e6, theirs / 1e6);
    }

    bool IsBlocked(MapCell cell) => blocked[cell.Y * side + cell.X];
    static float Step(MapCell from, MapCell to) => from.X == to.X || from.Y == to.Y ? 1 : 1.4142135f;

    double Dijkstra()
    {
        float[] costs = new float[side * side];
        Array.Fill(costs, float.PositiveInfinity);
        costs[start.Y * side + start.X] = 0;
        var open = new PriorityQueue<MapCell, float>([(start, 0)]);
        while (open.TryDequeue(out var cell, out float cost))
        {
            if (cell == goal) return cost;
            // The queue can't lower a cost, so a cell that got a cheaper way is in it twice; the
            // dearer entry comes out later and is dropped here.
            if (cost > costs[cell.Y * side + cell.X]) continue;
            for (int dx = -1; dx <= 1; dx++)
                for (int dy = -1; dy <= 1; dy++)
                {
                    var next = new MapCell(cell.X + dx, cell.Y + dy);
                    if (next == cell || next.X < 0 || next.Y < 0 || next.X >= side || next.Y >= side || IsBlocked(next)) continue;
                    float sum = cost + Step(cell, next);
                    if (sum >= costs[next.Y * side + next.X]) continue;
                    costs[next.Y * side + next.X] = sum;
                    open.Enqueue(next, sum);
                }
        }
        return double.PositiveInfinity;
    }
}
