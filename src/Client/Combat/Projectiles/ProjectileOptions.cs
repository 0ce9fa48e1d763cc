using System.Numerics;

namespace Halden.Combat.Projectiles;

/// <summary>One flight of a projectile, in the world.</summary>
public readonly record struct ProjectileOptions
{
    const float arc = .5f;

    public Vector3 Start { get; init; }
    public Vector3 End { get; init; }
    public Vector3 Scale { get; init; }
    public float Seconds { get; init; }
    /// <summary>It rises and comes down at the height of its start.</summary>
    public bool IsParabolic { get; init; }
    /// <summary>How long it is seen at its end.</summary>
    public float RestSeconds { get; init; }
    /// <summary>It gives off no more particles then.</summary>
    public bool RestsQuietly { get; init; }

    /// <param name="part">Of the way, from 0 to 1.</param>
    public Vector3 GetPoint(float part)
    {
        var point = Vector3.Lerp(Start, End, part);
        if (IsParabolic) point.Y = Start.Y + arc - 2 * (part - .5f) * (part - .5f);
        return point;
    }
}
