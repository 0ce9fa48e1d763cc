namespace Halden.Combat.Parts;

/// <summary>The same circle, around the attacker.</summary>
public sealed class AroundAoEPart : AoEPart;
