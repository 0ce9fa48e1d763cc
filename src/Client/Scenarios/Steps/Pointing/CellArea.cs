using System.Numerics;
using Engine;
using Halden.Combat.Maps;

namespace Halden.Scenarios.Steps.Pointing;

/// <summary>Where a block of the map's cells is seen at this moment: its lower left and upper right corner, in pixels.</summary>
public readonly record struct CellArea(Vector2 Low, Vector2 High)
{
    /// <summary>From the middle of a cell to the edge of its hole, in cells.</summary>
    public const float HoleReach = .45f;

    /// <param name="reach">How far it goes beyond the middles of the two cells, in cells.</param>
    public static CellArea Of(Camera camera, MapCell first, MapCell second, float reach)
    {
        var size = Map.GetCellSize();
        var outwards = new Vector3(size.X, 0, size.Y) * reach;
        return new(camera.ToPixels(Map.CellToWorld(first, 0) - outwards), camera.ToPixels(Map.CellToWorld(second, 0) + outwards));
    }

    public Vector2 Middle => (Low + High) / 2;
}
