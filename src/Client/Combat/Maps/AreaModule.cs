using Halden.Combat.Modules;
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Maps;

/// <summary>Opens the ground around its tower to its player, and keeps the foot of the tower free.</summary>
public sealed class AreaModule : BaseModule, IBuildArea
{
    /// <summary>The build area is open from the beginning, not from activation.</summary>
    [DataName("always")] public bool Always { get; init; }
    /// <summary>Cells beyond the tower's own on each side, as is <see cref="BlockArea"/>.</summary>
    [DataName("build_area")] public int BuildArea { get; init; } = 5;
    [DataName("block_area")] public int BlockArea { get; init; } = 2;
    [DataName("block_for_all")] public bool IsBlockForAll { get; init; }

    public PlayerId PlayerId => Parent?.PlayerId ?? Constants.noPlayer;

    public IEnumerable<MapCell> GetBuildArea() => GetBuildArea(Cell);
    public IEnumerable<MapCell> GetBuildArea(MapCell cell) => Helper.GetArea(cell, BuildArea, Radius);
    public IEnumerable<MapCell> GetBlockArea() => GetBlockArea(Cell);
    public IEnumerable<MapCell> GetBlockArea(MapCell cell) => Helper.GetArea(cell, BlockArea, Radius);

    MapCell Cell => Map.WorldToCell(Parent!.Position);
    int Radius => (Parent?.Size ?? 0) / 2;
}
