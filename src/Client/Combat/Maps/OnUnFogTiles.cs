namespace Halden.Combat.Maps;

/// <summary>The local player sees these cells for the first time.</summary>
public sealed record OnUnFogTiles(IReadOnlyCollection<MapCell> Cells);
