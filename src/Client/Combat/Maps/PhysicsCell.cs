namespace Halden.Combat.Maps;

/// <summary>A cell of the finer grid, which measures positions, routes, reach and speed.</summary>
public readonly record struct PhysicsCell(int X, int Y)
{
    public int DistanceSquared(PhysicsCell other) => (X - other.X) * (X - other.X) + (Y - other.Y) * (Y - other.Y);

    public override string ToString() => $"({X}, {Y})";
}
