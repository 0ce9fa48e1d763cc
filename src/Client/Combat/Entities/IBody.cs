using Halden.Combat.Maps;

namespace Halden.Combat.Entities;

/// <summary>What stands on the physics grid and covers the cells around it.</summary>
public interface IBody
{
    PhysicsCell PhysicPosition { get; }
    /// <summary>In physics cells.</summary>
    float PhysicsRadius { get; }
}
