using Halden.Combat.Modules;

namespace Halden.Combat.Maps;

/// <summary>An obstacle that belongs to the map.</summary>
public sealed record Obstacle(MapCell Cell, MoveTypeEnum BlockTypes, bool IsEntity) : IObstacle;
