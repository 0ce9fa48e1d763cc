using Halden.Combat.Maps;
using Halden.Combat.Paths;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>Energy on its way.</summary>
/// <param name="Path">From the source to whoever gets it.</param>
/// <param name="Speed">In physics cells a minute.</param>
public sealed record EnergyPackage(Path<IEnergyNode> Path, float Speed, float Acceleration = 0)
{
    /// <summary>While this one is frozen the package stands still.</summary>
    public EntityId OwnerId { get; init; }
    /// <summary>Called once at its end: true when it has arrived.</summary>
    public Action<bool>? Callback { get; init; }

    /// <summary>How far it has come on the ground.</summary>
    public float GetDistance(float seconds) => Map.PhysicsSizeToEngine((Speed + seconds * Acceleration / 2) * seconds / 60);
}
