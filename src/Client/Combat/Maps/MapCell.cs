namespace Halden.Combat.Maps;

/// <summary>A cell of the map's own grid: a tile, on which towers stand.</summary>
public readonly record struct MapCell(int X, int Y)
{
    public int DistanceSquared(MapCell other) => (X - other.X) * (X - other.X) + (Y - other.Y) * (Y - other.Y);
    public float Distance(MapCell other) => MathF.Sqrt(DistanceSquared(other));

    public override string ToString() => $"({X}, {Y})";
}
