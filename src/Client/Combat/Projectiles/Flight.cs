using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;

namespace Halden.Combat.Projectiles;

/// <summary>
/// Where a shot comes down and when. It takes the time to the target's nearest cell, however far ahead of the target it
/// has to aim: a longer way is flown faster.
/// </summary>
public readonly record struct Flight(Vector2 End, float Seconds)
{
    /// <param name="speed">In physics cells a minute.</param>
    /// <param name="radius">Of the target, in physics cells.</param>
    /// <param name="velocity">Of the target on the ground, in a second; zero to aim at where it is.</param>
    /// <param name="muzzle">From <paramref name="from"/> to the point on the ground above which the shot begins.</param>
    public static Flight Aim(
        MapGrid grid, Vector2 from, Vector2 target, float radius, Vector2 velocity, float speed, Vector2 muzzle = default)
    {
        var cell = grid.PhysicsWorldToCell(target);
        var point = grid.CellToWorld(MathUtils.GetNearest(grid.PhysicsWorldToCell(from), cell, radius));
        float pace = grid.PhysicsSizeToEngine(speed / 60);
        float seconds = Vector2.Distance(from, point) / pace;
        return new(Lead(point, from + muzzle, velocity, pace), float.IsFinite(seconds) ? seconds : 0);
    }

    static Vector2 Lead(Vector2 point, Vector2 from, Vector2 velocity, float pace)
    {
        if (velocity == Vector2.Zero || point == from) return point;
        var meeting = Helper.PredictPosition(point, from, velocity, pace);
        return meeting == Vector2.Zero ? point : meeting;
    }
}
