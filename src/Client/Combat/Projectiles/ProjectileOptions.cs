using System.Numerics;

namespace Halden.Combat.Projectiles;

/// <summary>One flight of a projectile, in the world.</summary>
public readonly record struct ProjectileOptions
{
    public required string BlueprintId { get; init; }
    public Vector3 StartPosition { get; init; }
    public Vector3 EndPosition { get; init; }
    public Vector3 Scale { get; init; }
    public float Speed { get; init; }
    /// <summary>The point between start and end at a progress from 0 to 1.</summary>
    public required Func<Vector3, Vector3, float, Vector3> Function { get; init; }

    /// <summary>A shot that would never arrive does so at once.</summary>
    public float Seconds =>
        Vector3.Distance(StartPosition, EndPosition) / Speed is > 0 and < float.PositiveInfinity and var time ? time : 0;
}
