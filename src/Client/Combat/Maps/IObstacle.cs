using Halden.Combat.Modules;

namespace Halden.Combat.Maps;

/// <summary>What stands in the way on a cell: a rock, a tree, a tower.</summary>
public interface IObstacle
{
    bool IsEntity { get; }
    MapCell Cell { get; }
    /// <summary>The movements that it stops.</summary>
    MoveTypeEnum BlockTypes { get; }
}
