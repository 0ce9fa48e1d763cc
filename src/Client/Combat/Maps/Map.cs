/*
 * Offers the conversions of the current level's MapGrid to code that has no level at hand. Each
 * call takes the grid of its own thread and leaves the arithmetic to it, so SetGrid has to come
 * first; MapModel.CreateMap calls it once the tiles are laid. Points with a height are flattened
 * to x and z before the conversion, and results are raised again afterwards.
 */
using System.Numerics;
using Halden.Combat.Paths;

namespace Halden.Combat.Maps;

/// <summary>
/// The grids of the level that the client shows: each level sets them before any entity exists. World points have the
/// height as y, ground points lack it.
/// </summary>
public static class Map
{
    // Each thread may play a game of its own.
    [ThreadStatic]
    static MapGrid? grid;

    /// <summary>
    /// A grid set on one thread is not seen on another, where this throws until SetGrid is called
    /// there too.
    /// </summary>
    public static MapGrid Grid => grid ?? throw new InvalidOperationException("No level has set the grid yet.");

    public static void SetGrid(MapGrid levelGrid) => grid = levelGrid;

    public static Vector3 GetCellSize() => new(Grid.CellSize);
    public static MapGrid GetPhysicsGrid() => Grid.Physics;
    /// <summary>
    /// Counted in physics cells from (0, 0): a map of 20 by 10 with a ratio of 5 gives 100 by 50.
    /// </summary>
    public static CellBox GetPhysicsBounds() => new(default, Grid.PhysicsWidth, Grid.PhysicsHeight);

    public static int GetIndex(MapCell cell) => Grid.GetIndex(cell);
    public static MapCell GetPosition(int index) => Grid.GetPosition(index);
    public static MapCell WorldToCell(Vector2 point) => Grid.WorldToCell(point);
    public static MapCell WorldToCell(Vector3 point) => WorldToCell(Ground(point));
    /// <summary>
    /// The index holds only for a point on the map, as nothing checks it: at a width of 10 the cell
    /// (-1, 1) gives 9, which is also the index of (9, 0).
    /// </summary>
    public static int WorldToIndex(Vector2 point) => GetIndex(WorldToCell(point));
    public static int WorldToIndex(Vector3 point) => GetIndex(WorldToCell(point));
    public static Vector2 CellToWorld2D(MapCell cell) => Grid.CellToWorld(cell);
    public static Vector3 CellToWorld(MapCell cell, float height) => Raise(CellToWorld2D(cell), height);
    /// <summary>
    /// Moves a point to the middle of its cell and keeps its height: with cells of 1 from the
    /// origin, (3.2, 1, 4.9) becomes (3.5, 1, 4.5).
    /// </summary>
    public static Vector3 WorldToCenter(Vector3 point) => CellToWorld(WorldToCell(point), point.Y);
    public static float BuildingSizeToEngine(float cells) => cells * Grid.CellSize;

    public static PhysicsCell PhysicsGetPosition(int index) => Grid.PhysicsGetPosition(index);
    public static PhysicsCell PhysicsWorldToCell(Vector2 point) => Grid.PhysicsWorldToCell(point);
    public static PhysicsCell PhysicsWorldToCell(Vector3 point) => PhysicsWorldToCell(Ground(point));
    public static Vector2 PhysicsCellToWorld2D(PhysicsCell cell) => Grid.CellToWorld(cell);
    public static Vector3 PhysicsCellToWorld(PhysicsCell cell) => Raise(PhysicsCellToWorld2D(cell), 0);
    /// <summary>
    /// Takes physics cells and not ground points; the fractions are cut off, so (2.9, 3.1) gives
    /// the middle of (2, 3).
    /// </summary>
    public static Vector3 PhysicsCellToWorldFrag(float x, float y) => PhysicsCellToWorld(new((int)x, (int)y));
    public static Vector3 PhysicCellToWorldLeftCorner(PhysicsCell cell) => Raise(Grid.CellCorner(cell), 0);
    public static int PhysicsSize(float cells) => Grid.PhysicsSize(cells);
    /// <summary>
    /// Each side is rounded down by itself: at a ratio of 5, (1.5, 0.3) becomes (7, 1).
    /// </summary>
    public static PhysicsCell PhysicsSize(Vector2 cells) => new(PhysicsSize(cells.X), PhysicsSize(cells.Y));
    public static float PhysicsSizeToEngine(float cells) => Grid.PhysicsSizeToEngine(cells);
    public static PhysicsCell GlobalToPhysics(MapCell cell) => Grid.GlobalToPhysics(cell);

    static Vector2 Ground(Vector3 point) => new(point.X, point.Z);
    static Vector3 Raise(Vector2 point, float height) => new(point.X, height, point.Y);
}
