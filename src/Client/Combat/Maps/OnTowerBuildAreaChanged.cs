namespace Halden.Combat.Maps;

/// <summary>Somebody may build elsewhere than before.</summary>
public sealed class OnTowerBuildAreaChanged;
