using Halden.Combat.Entities;
using Halden.Common;

namespace Halden.Match;

/// <summary>A source has given mana.</summary>
public sealed record OnSourceChangeMana(EntityId SourceId, int Delta);

/// <summary>A source has given mana, or changed its owner.</summary>
public sealed record OnPlayerManaSourceChanged(IEntity Entity);
