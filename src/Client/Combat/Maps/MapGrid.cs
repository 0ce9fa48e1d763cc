using System.Numerics;

namespace Halden.Combat.Maps;

/// <summary>
/// The two grids over the ground of one level, and every conversion between their cells, the indices on the wire and
/// ground points. Client and server must get the same cells, so all of it is 32-bit arithmetic in one place.
/// </summary>
/// <param name="ratio">Physics cells along the side of a map cell.</param>
/// <param name="cellSize">Side of a map cell on the ground.</param>
/// <param name="origin">Low corner of the cell (0, 0).</param>
public sealed class MapGrid(int width, int height, int ratio = 5, float cellSize = 1, Vector2 origin = default)
{
    public int Width => width;
    public int Height => height;
    public int Ratio => ratio;
    public int PhysicsWidth => width * ratio;
    public int PhysicsHeight => height * ratio;
    public float CellSize => cellSize;
    /// <summary>The finer grid by itself: its cells are the physics cells.</summary>
    public MapGrid Physics => field ??= new(PhysicsWidth, PhysicsHeight, ratio: 1, cellSize / ratio, origin);

    public bool Contains(MapCell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < width && cell.Y < height;
    public bool Contains(PhysicsCell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < PhysicsWidth && cell.Y < PhysicsHeight;

    public int GetIndex(MapCell cell) => cell.Y * width + cell.X;
    public int GetIndex(PhysicsCell cell) => cell.Y * PhysicsWidth + cell.X;
    public MapCell GetPosition(int index) => new(index % width, index / width);
    public PhysicsCell PhysicsGetPosition(int index) => new(index % PhysicsWidth, index / PhysicsWidth);

    public MapCell WorldToCell(Vector2 point)
    {
        var cells = (point - origin) / cellSize;
        return new((int)MathF.Floor(cells.X), (int)MathF.Floor(cells.Y));
    }

    public PhysicsCell PhysicsWorldToCell(Vector2 point)
    {
        var cells = (point - origin) / cellSize * ratio;
        return new((int)MathF.Floor(cells.X), (int)MathF.Floor(cells.Y));
    }

    public Vector2 CellToWorld(MapCell cell) => origin + new Vector2(cell.X + 0.5f, cell.Y + 0.5f) * cellSize;
    public Vector2 CellToWorld(PhysicsCell cell) => origin + new Vector2(cell.X + 0.5f, cell.Y + 0.5f) * cellSize / ratio;
    public Vector2 CellCorner(PhysicsCell cell) => origin + new Vector2(cell.X, cell.Y) * cellSize / ratio;

    /// <summary>The physics cell in the middle of a map cell.</summary>
    public PhysicsCell GlobalToPhysics(MapCell cell) => PhysicsWorldToCell(CellToWorld(cell));

    /// <summary>A length in map cells as whole physics cells, rounded down.</summary>
    public int PhysicsSize(float length) => (int)MathF.Floor(length * ratio);

    /// <summary>A length in physics cells on the ground.</summary>
    public float PhysicsSizeToEngine(float length) => length * cellSize / ratio;
}
