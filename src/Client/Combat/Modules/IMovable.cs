using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Paths;

namespace Halden.Combat.Modules;

public interface IMovable
{
    IEntity Parent { get; }
    MoveTypeEnum MoveType { get; }
    /// <summary>In physics cells a second.</summary>
    float Speed { get; }
    float SpeedMultiplier { get; }
    /// <summary>From its owner's nexus to where it began.</summary>
    Vector2 SpawnVector { get; }

    /// <summary>Null ends the route.</summary>
    void SetPath(IPath<PhysicsCell>? path);
    /// <summary>On the ground, in a second.</summary>
    Vector2 GetVelocity();
    void SetSpawnPoint(Vector2 pos);
    void SetSpeedMultiplier(float value);
    void Freeze(float duration);
}
