using System.Numerics;
using Halden.Common;

namespace Halden.Combat.Entities;

/// <summary>A living entity stands in the registry.</summary>
public sealed record OnEntityCreated(IEntity Entity);

/// <summary>Asks for the end of an entity.</summary>
public sealed class OnEntityDestroy(IEntity entity, IEntity? attacker, bool noEnergy)
{
    public EntityId EntityId { get; } = entity.EntityId;
    public IEntity? Attacker { get; } = attacker;
    public bool NoEnergy { get; } = noEnergy;
    public CardId SourceId { get; } = entity.SourceId;
    public PlayerId PlayerId { get; } = entity.PlayerId;
}

/// <summary>An entity is gone.</summary>
/// <param name="Position">Where it stood.</param>
/// <param name="NoEnergy">It was cut off from its energy.</param>
public sealed record OnEntityDestroyed(IEntity Entity, Vector2 Position, bool NoEnergy)
{
    public EntityId EntityId => Entity.EntityId;
    public CardId SourceId => Entity.SourceId;
    public PlayerId PlayerId => Entity.PlayerId;
}

/// <param name="NexusState">0 whole, 1 and 2 damaged, 3 destroyed.</param>
public sealed record OnNexusStateChanged(IEntity Entity, int NexusState);
