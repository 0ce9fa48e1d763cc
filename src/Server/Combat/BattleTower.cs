using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Common;

namespace Server.Combat;

sealed class BattleTower : BattleEntity, IEnergyNode, IBuildArea
{
    public BattleTower(EntityId id, EntityStats kind, Side? owner, MapCell anchor, MapGrid grid) : base(id, kind, owner)
    {
        Anchor = anchor;
        Cells = [.. Helper.GetPositionsFromSize(anchor, kind.Size)];
        Position = new(anchor.X + kind.Size / 2f, anchor.Y + kind.Size / 2f);
        PhysicPosition = grid.PhysicsWorldToCell(Position);
        Middle = grid.WorldToCell(Position);
    }

    /// <summary>The lowest cell of its footprint.</summary>
    public MapCell Anchor { get; }
    public MapCell Middle { get; }
    public MapCell[] Cells { get; }

    // The energy network

    /// <summary>Of a neutral tower: the one beside it that holds it.</summary>
    public BattleTower? Feeder { get; set; }
    /// <summary>The towers that live on its energy.</summary>
    public List<BattleTower> Fed { get; } = [];
    /// <summary>Without energy, for good: it works on until it runs down.</summary>
    public bool IsCutOff { get; set; }
    public EntityId ParentId => Feeder?.EntityId ?? default;
    public bool IsValidNode => IsAlive && !IsCutOff && Kind.Energy != null;
    public bool CanTransferEnergy => true;
    public bool CanChangeOwner => Kind.Derelict != null;
    public bool IsRoot => Kind.Energy?.IsRoot == true;

    /// <summary>This tower and all behind it, feeders first.</summary>
    public IEnumerable<BattleTower> Branch() => Fed.SelectMany(tower => tower.Branch()).Prepend(this);

    // Building around it

    /// <summary>Whether its build area is open.</summary>
    public bool IsOpen { get; set; }
    public bool IsBlockForAll => Kind.Area!.IsBlockForAll;
    public IEnumerable<MapCell> GetBuildArea() => GetBuildArea(Middle);
    public IEnumerable<MapCell> GetBuildArea(MapCell cell) => Helper.GetArea(cell, Kind.Area!.BuildArea, Kind.Size / 2);
    public IEnumerable<MapCell> GetBlockArea() => GetBlockArea(Middle);
    public IEnumerable<MapCell> GetBlockArea(MapCell cell) => Helper.GetArea(cell, Kind.Area!.BlockArea, Kind.Size / 2);

    // Its work

    public double ActiveFrom { get; set; }
    public double NextMana { get; set; }
    public int ManaGiven { get; set; }
    public double NextSpawn { get; set; }
    public int Spawned { get; set; }

    /// <summary>How many thirds of its health a castle has lost.</summary>
    public int Flags => 3 - (int)MathF.Ceiling(3 * Math.Max(0, Health) / Kind.MaxHealth);
    /// <summary>Those for which it has struck back.</summary>
    public int AnsweredFlags { get; set; }

    public void ChangeOwner(Side? owner) => Owner = owner;
}
