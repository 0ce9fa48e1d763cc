namespace Halden.Combat.Parts;

public sealed class SpawnFromTargetPart : Part;
