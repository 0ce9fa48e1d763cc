using System.Numerics;
using Engine;
using Halden.Combat.Maps;

namespace Halden.Common;

public static partial class Helper
{
    /// <summary>The square around a cell, row by row. Beyond the widest map it ends.</summary>
    public static IEnumerable<MapCell> GetArea(MapCell cell, int areaSize, int towerSize)
    {
        const int widest = 200;
        int half = Math.Min(areaSize, widest) + towerSize;
        return half < 0 ? [] : GetPositionsFromSize(new MapCell(cell.X - half, cell.Y - half), 2 * half + 1);
    }

    /// <summary>The square whose lowest corner is the cell, row by row.</summary>
    public static IEnumerable<MapCell> GetPositionsFromSize(MapCell cell, int size)
    {
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
                yield return new(cell.X + x, cell.Y + y);
    }

    /// <summary>The square whose lowest corner is the cell under a point of the ground.</summary>
    public static IEnumerable<MapCell> GetPositionsFromSize(Vector2 position, int size) =>
        GetPositionsFromSize(Map.WorldToCell(position), size);

    /// <summary>The point of the ground under a pixel of the window.</summary>
    public static Vector3 GetWorldFromScreen3D(Camera cam, Vector2 screenPos) => cam.ToGround(screenPos);

    /// <inheritdoc cref="GetWorldFromScreen3D"/>
    public static Vector2 GetWorldFromScreen2D(Camera cam, Vector2 screenPos)
    {
        var point = GetWorldFromScreen3D(cam, screenPos);
        return new(point.X, point.Z);
    }

    /// <summary>Where a shot fired now meets a moving target; zero when it can't catch it.</summary>
    public static Vector2 PredictPosition(Vector2 targetPos, Vector2 attackerPos, Vector2 targetVel, float projSpeed)
    {
        var direction = targetPos == attackerPos ? Vector2.Zero : Vector2.Normalize(targetPos - attackerPos);
        float along = Vector2.Dot(targetVel, direction);
        var across = targetVel - along * direction;
        if (across.Length() > projSpeed) return Vector2.Zero;
        float forward = MathF.Sqrt(projSpeed * projSpeed - across.LengthSquared());
        float time = Vector2.Distance(attackerPos, targetPos) / (forward - along);
        return time > 0 ? attackerPos + time * (forward * direction + across) : Vector2.Zero;
    }
}
