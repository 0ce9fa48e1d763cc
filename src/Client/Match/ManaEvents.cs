using Halden.Combat.Entities;
using Halden.Common;

namespace Halden.Match;

/// <summary>A player has more or less mana than before.</summary>
public sealed record OnManaChanged(PlayerId PlayerId);

/// <summary>A source has given mana.</summary>
public sealed record OnSourceChangeMana(EntityId SourceId, int Delta);

/// <summary>A source has given mana, or changed its owner.</summary>
public sealed record OnPlayerManaSourceChanged(IEntity Entity);
