using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Paths;

/// <summary>
/// Finds a way over the cells of a box, to any of the eight neighbours. The goal is never blocked, and a diagonal step
/// asks only for its own cell.
/// </summary>
public class AStar(CellBox bounds, AStar.Obstacle isObstacle, Func<MapCell, MapCell, float> getWeight) : IPathfinder<Vector2>
{
    /// <summary>Whether a cell is blocked for the mover on its way to the target; either may be missing.</summary>
    public delegate bool Obstacle(IEntity? parent, IEntity? target, MapCell cell);

    static readonly (int X, int Y)[] Neighbours = [(0, 1), (0, -1), (-1, 0), (1, 0), (1, 1), (1, -1), (-1, -1), (-1, 1)];

    public IPath<Vector2> FindPath(Vector2 start, Vector2 end) => FindPath(null, null, start, end);

    public IPath<Vector2> FindPath(IEntity? parent, IEntity? target, Vector2 start, Vector2 end)
    {
        float weight = FindPath(parent, target, Map.WorldToCell(start), Map.WorldToCell(end), out var cells);
        return cells == null ? new Path<Vector2>() : new Path<Vector2>(cells.Select(Map.CellToWorld2D), true, weight);
    }

    public List<MapCell>? FindPath(MapCell start, MapCell end)
    {
        FindPath(null, null, start, end, out var result);
        return result;
    }

    /// <param name="result">The cells from start to goal, both included; none when there is no way.</param>
    /// <returns>What the way costs.</returns>
    public virtual float FindPath(IEntity? parent, IEntity? target, MapCell start, MapCell goal, out List<MapCell>? result)
    {
        if (start == goal)
        {
            result = [start];
            return 0;
        }
        var search = new Search(bounds, start, goal);
        while (search.Take() is { } current)
        {
            if (current == goal)
            {
                result = search.Trace(goal);
                return search.CostOf(goal);
            }
            foreach (var (dx, dy) in Neighbours)
            {
                var next = new MapCell(current.X + dx, current.Y + dy);
                if (bounds.Contains(next) && !search.IsClosed(next) && (next == goal || !isObstacle(parent, target, next)))
                    search.Reach(next, current, getWeight(current, next));
            }
        }
        result = null;
        return 0;
    }

    /// <summary>
    /// Open and closed cells of one search. Among the cheapest open cells the one in the highest slot is taken, and
    /// slots are reused: that order is part of the result.
    /// </summary>
    sealed class Search
    {
        readonly CellBox bounds;
        readonly MapCell start, goal;
        readonly float[] costs;
        readonly int[] slots, cameFrom;
        readonly Stack<int> freeSlots = new();
        readonly PriorityQueue<(MapCell Cell, float Cost), (float Estimate, int Slot)> open = new();
        int usedSlots = 1;

        const int Unknown = 0, Closed = -1, FromStart = -1;

        public Search(CellBox bounds, MapCell start, MapCell goal)
        {
            this.bounds = bounds;
            this.start = start;
            this.goal = goal;
            costs = new float[bounds.Count];
            slots = new int[bounds.Count];
            cameFrom = new int[bounds.Count];
            if (bounds.Contains(start)) slots[bounds.GetIndex(start)] = usedSlots;
            open.Enqueue((start, 0), (0, 0));
        }

        public bool IsClosed(MapCell cell) => slots[bounds.GetIndex(cell)] == Closed;
        public float CostOf(MapCell cell) => costs[bounds.GetIndex(cell)];

        /// <summary>Closes the most promising open cell.</summary>
        public MapCell? Take()
        {
            while (open.TryDequeue(out var entry, out _))
            {
                if (!bounds.Contains(entry.Cell))
                {
                    freeSlots.Push(usedSlots);
                    return entry.Cell;
                }
                int index = bounds.GetIndex(entry.Cell);
                if (slots[index] == Closed || costs[index] != entry.Cost) continue;
                freeSlots.Push(slots[index]);
                slots[index] = Closed;
                return entry.Cell;
            }
            return null;
        }

        /// <summary>Opens a cell, or finds a cheaper way to an open one.</summary>
        public void Reach(MapCell cell, MapCell from, float step)
        {
            int index = bounds.GetIndex(cell);
            float cost = step + (bounds.Contains(from) ? CostOf(from) : 0);
            if (slots[index] == Unknown) slots[index] = freeSlots.TryPop(out int free) ? free : ++usedSlots;
            else if (costs[index] <= cost) return;
            costs[index] = cost;
            cameFrom[index] = from == start ? FromStart : bounds.GetIndex(from);
            open.Enqueue((cell, cost), (cost + (Math.Abs(cell.X - goal.X) + Math.Abs(cell.Y - goal.Y)), -slots[index]));
        }

        public List<MapCell> Trace(MapCell cell)
        {
            var path = new List<MapCell> { cell };
            for (int from = cameFrom[bounds.GetIndex(cell)]; from != FromStart; from = cameFrom[from]) path.Add(bounds.GetCell(from));
            path.Add(start);
            path.Reverse();
            return path;
        }
    }
}
