using Halden.Combat.Maps;

namespace Halden.Combat.Entities;

/// <summary>What occupies map cells.</summary>
public interface ISizeable : IBody
{
    /// <summary>Side of the footprint in map cells.</summary>
    int Size { get; }
    IEnumerable<MapCell> GetPositions();
}
