using Halden.Combat.Maps;

namespace Halden.Tools.MapGenerator;

/// <summary>
/// What all steps of the generator do with their grids. The order of cells (x outside, y inside) and the way of drawing
/// are part of the result: a change to either gives every seed another map.
/// </summary>
static class CellGrid
{
    extension(int[,] grid)
    {
        public int Width => grid.GetLength(0);
        public int Height => grid.GetLength(1);

        public bool Contains(MapCell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < grid.Width && cell.Y < grid.Height;
        public int IndexOf(MapCell cell) => cell.X + cell.Y * grid.Width;

        /// <summary>The value of a cell, or of one beside it. Outside the grid lies water, 0.</summary>
        public int At(MapCell cell, int dx = 0, int dy = 0) =>
            grid.Contains(new MapCell(cell.X + dx, cell.Y + dy)) ? grid[cell.X + dx, cell.Y + dy] : 0;

        public void Set(MapCell cell, int value) => grid[cell.X, cell.Y] = value;

        public void Set(IEnumerable<MapCell> cells, int value)
        {
            foreach (var cell in cells) grid.Set(cell, value);
        }

        public IEnumerable<MapCell> Cells() => grid.Box(0, 0, grid.Width, grid.Height);

        /// <summary>All but the last column and the last row, which most steps leave alone.</summary>
        public IEnumerable<MapCell> InnerCells() => grid.Box(0, 0, grid.Width - 1, grid.Height - 1);

        /// <summary>A footprint with a margin around it, as far as it lies in the grid.</summary>
        /// <param name="corner">The lowest cell of the footprint.</param>
        public IEnumerable<MapCell> Square(MapCell corner, int margin, int size = 1) =>
            grid.Box(corner.X - margin, corner.Y - margin, corner.X + size + margin, corner.Y + size + margin);

        /// <summary>The up to eight cells around one.</summary>
        public IEnumerable<MapCell> Around(MapCell cell) => grid.Square(cell, 1).Where(other => other != cell);

        /// <summary>Row by row, as maps are stored.</summary>
        public int[] Flatten() => [.. Enumerable.Range(0, grid.Length).Select(i => grid[i % grid.Width, i / grid.Width])];

        /// <summary>The cells that hang together with the first over their sides, depth first.</summary>
        public List<MapCell> Flood(MapCell first, Predicate<MapCell> belongs)
        {
            var reached = new List<MapCell>();
            var seen = new HashSet<MapCell>();
            var open = new Stack<MapCell>([first]);
            while (open.TryPop(out var cell))
            {
                if (!grid.Contains(cell) || !belongs(cell) || !seen.Add(cell)) continue;
                reached.Add(cell);
                open.Push(cell with { Y = cell.Y + 1 });
                open.Push(cell with { Y = cell.Y - 1 });
                open.Push(cell with { X = cell.X - 1 });
                open.Push(cell with { X = cell.X + 1 });
            }
            return reached;
        }

        IEnumerable<MapCell> Box(int fromX, int fromY, int toX, int toY)
        {
            for (int x = Math.Max(0, fromX); x < Math.Min(grid.Width, toX); x++)
                for (int y = Math.Max(0, fromY); y < Math.Min(grid.Height, toY); y++)
                    yield return new(x, y);
        }
    }

    extension(Random random)
    {
        public T Any<T>(IReadOnlyList<T> items) => items[random.Next(0, items.Count)];

        /// <summary>The last item is taken only when it is the only one.</summary>
        public T AnyButLast<T>(IReadOnlyList<T> items) => items[random.Next(0, items.Count - 1)];

        /// <summary>From 0 to 100, both included.</summary>
        public int Percent() => random.Next(0, 101);
    }

    public static float Distance(MapCell a, MapCell b) => a.Distance(b);
}
