using Halden.Combat.Entities;

namespace Halden.Combat.Modules;

/// <summary>An entity has been hit.</summary>
public sealed record OnDamageTaken(IEntity Entity);

/// <summary>An entity has been healed.</summary>
public sealed record OnHealTaken(IEntity? Source, IEntity Entity);
