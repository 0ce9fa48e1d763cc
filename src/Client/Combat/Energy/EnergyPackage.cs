using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Paths;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>Energy on its way.</summary>
/// <param name="speed">In physics cells a minute.</param>
/// <param name="acceleration">What the speed gains in a second.</param>
public sealed class EnergyPackage(
    IEnergyNode provider, IEnergyConsumer consumer, Path<IEnergyNode> path, float speed,
    int acceleration = 0, Action<bool>? callback = null, IEntity? owner = null)
{
    public IEnergyNode Provider => provider;
    public IEnergyConsumer Consumer => consumer;
    /// <summary>From the provider to the consumer.</summary>
    public Path<IEnergyNode> Path => path;
    /// <summary>While this entity is frozen the package stands still.</summary>
    public EntityId? PackageOwnerId { get; } = owner?.EntityId;
    /// <summary>On the ground, in a second.</summary>
    public float Speed { get; } = Map.PhysicsSizeToEngine(speed / 60);
    public float Acceleration { get; } = Map.PhysicsSizeToEngine(acceleration / 60f);
    /// <summary>Called once at its end: true when it has arrived.</summary>
    public Action<bool>? Callback => callback;

    public float GetDistance(float seconds) => (Speed + seconds * Acceleration / 2) * seconds;
}
