namespace Halden.Combat.Maps;

/// <summary>A cell of the map's own grid: a tile, on which towers stand.</summary>
public readonly record struct MapCell(int X, int Y)
{
    public override string ToString() => $"({X}, {Y})";
}
