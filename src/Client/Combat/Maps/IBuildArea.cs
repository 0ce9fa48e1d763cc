using Halden.Common;

namespace Halden.Combat.Maps;

/// <summary>What lets its player build around it, and keeps a part of the ground free.</summary>
public interface IBuildArea
{
    PlayerId PlayerId { get; }
    bool IsBlockForAll { get; }

    IEnumerable<MapCell> GetBuildArea();
    IEnumerable<MapCell> GetBuildArea(MapCell cell);
    IEnumerable<MapCell> GetBlockArea();
    IEnumerable<MapCell> GetBlockArea(MapCell cell);
}
