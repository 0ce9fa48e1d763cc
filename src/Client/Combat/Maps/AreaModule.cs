using Engine;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Common;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Maps;

/// <summary>Opens the ground around its tower to its player, and keeps the foot of the tower free.</summary>
public sealed class AreaModule : BaseModule, IBuildArea
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly MapController mapController = null!;

    bool expanded;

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

    public override void Initialize(IEntity parent)
    {
        mapController.ExpandBlockArea(this);
        if (Always) Open(true);
    }

    /// <summary>A tower may have been cut off while it was being built: without energy it opens nothing.</summary>
    public override void Activate()
    {
        if (Parent.GetModuleComponent<IEnergyNode>() is not { IsValidNode: false }) Open(true);
    }

    public override void Deactivate()
    {
        if (!Always) Open(false);
    }

    public override void OnOwnerChange(PlayerId newPlayerId, IEntity? newOwner) => Dispose();

    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner)
    {
        mapController.ExpandBlockArea(this);
        Open(Always || Parent.IsActive);
    }

    public override void Dispose()
    {
        mapController.ShrinkBlockArea(this);
        Open(false);
    }

    void Open(bool open)
    {
        if (open == expanded) return;
        expanded = open;
        if (open) mapController.ExpandBuildArea(this);
        else mapController.ShrinkBuildArea(this);
        eventDispatcher.Trigger<OnTowerBuildAreaChanged>();
    }

    MapCell Cell => Map.WorldToCell(Parent.GetLastPosition());
    int Radius => (Parent?.Size ?? 0) / 2;
}
