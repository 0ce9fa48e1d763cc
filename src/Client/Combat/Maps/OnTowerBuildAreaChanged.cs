namespace Halden.Combat.Maps;

/// <summary>The cells on which a player may build have changed.</summary>
public sealed class OnTowerBuildAreaChanged;
