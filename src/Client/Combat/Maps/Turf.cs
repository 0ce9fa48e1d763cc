namespace Halden.Combat.Maps;

/// <summary>A cell of ground.</summary>
public sealed record Turf(MapCell Cell) : ITurf;
