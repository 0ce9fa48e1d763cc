namespace Halden.Combat.Parts;

/// <summary>Units that the server sends from where the target stands. None of our cards has it, but those of the real servers may.</summary>
public sealed class SpawnFromTargetPart : Part;
