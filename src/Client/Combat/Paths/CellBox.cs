/*
 * Numbers the cells of a rectangle row by row, so that a search can keep its data in flat arrays.
 */
using Halden.Combat.Maps;

namespace Halden.Combat.Paths;

/// <summary>A rectangle of map cells.</summary>
public readonly record struct CellBox(MapCell Low, int Width, int Height)
{
    public int Count => Width * Height;
    /// <summary>
    /// Below Low the difference is negative and, as uint, larger than Width or Height, so one
    /// comparison checks both ends.
    /// </summary>
    public bool Contains(MapCell cell) => (uint)(cell.X - Low.X) < (uint)Width && (uint)(cell.Y - Low.Y) < (uint)Height;
    public int GetIndex(MapCell cell) => (cell.Y - Low.Y) * Width + cell.X - Low.X;
    public MapCell GetCell(int index) => new(index % Width + Low.X, index / Width + Low.Y);
}
