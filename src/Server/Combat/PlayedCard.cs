using Halden.Combat.Maps;
using Halden.Common;

namespace Server.Combat;

/// <summary>A card as its player asks to play it. Nothing of it is checked yet.</summary>
/// <param name="Cell">Of a tower the lowest of its footprint; none for a place off the map.</param>
/// <param name="Parent">What shall feed the tower.</param>
sealed record PlayedCard(string? Card, MapCell? Cell, bool IsSpell = false, EntityId Parent = default, bool IsBonus = false);
