using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Common;

namespace Server.Combat;

sealed class BattleTower : BattleEntity, IEnergyNode, IBuildArea
{
    public BattleTower(EntityId id, EntityStats stats, Side? owner, MapCell anchor, MapGrid grid) : base(id, stats, owner)
    {
        Anchor = anchor;
        Cells = [.. Helper.GetPositionsFromSize(anchor, stats.Size)];
        Position = new(anchor.X + stats.Size / 2f, anchor.Y + stats.Size / 2f);
        PhysicPosition = grid.PhysicsWorldToCell(Position);
        Middle = grid.WorldToCell(Position);
    }

    /// <summary>The lowest cell of its footprint.</summary>
    public MapCell Anchor { get; }
    public MapCell Middle { get; }
    public MapCell[] Cells { get; }

    // The energy network

    /// <summary>The tower that feeds this one. A neutral tower's parent is the one beside it that holds it.</summary>
    public BattleTower? Parent { get; set; }
    /// <summary>The towers that live on its energy.</summary>
    public List<BattleTower> Children { get; } = [];
    /// <summary>Without energy, for good: it works on until it runs down.</summary>
    public bool IsCutOff { get; set; }
    public EntityId ParentId => Parent?.EntityId ?? default;
    public bool IsValidNode => IsAlive && !IsCutOff && Parent is not { IsCutOff: true } && Stats.Energy != null;
    public bool CanTransferEnergy => true;
    public bool CanChangeOwner => Stats.Derelict != null;
    public bool IsRoot => Stats.Energy?.IsRoot == true;

    /// <summary>It gets its energy through the other tower, so it can't feed that one in turn.</summary>
    public bool IsBehind(BattleTower other)
    {
        for (var feeder = Parent; feeder is { IsAlive: true }; feeder = feeder.Parent)
            if (feeder == other) return true;
        return false;
    }

    // Building around it

    /// <summary>Whether its build area is open.</summary>
    public bool IsOpen { get; set; }
    public bool IsBlockForAll => Stats.Area!.IsBlockForAll;
    public IEnumerable<MapCell> GetBuildArea() => GetBuildArea(Middle);
    public IEnumerable<MapCell> GetBuildArea(MapCell cell) => Helper.GetArea(cell, Stats.Area!.BuildArea, Stats.Size / 2);
    public IEnumerable<MapCell> GetBlockArea() => GetBlockArea(Middle);
    public IEnumerable<MapCell> GetBlockArea(MapCell cell) => Helper.GetArea(cell, Stats.Area!.BlockArea, Stats.Size / 2);

    // Production

    public double ActiveFrom { get; set; }
    public double NextMana { get; set; }
    public int ManaGiven { get; set; }
    public double NextSpawn { get; set; }
    public int Spawned { get; set; }

    /// <summary>How many thirds of its health a nexus has lost.</summary>
    public int Flags => 3 - (int)MathF.Ceiling(3 * Math.Max(0, Health) / Stats.MaxHealth);
    /// <summary>The flags for which the nexus has had its comeback.</summary>
    public int ComebackFlags { get; set; }

    public void ChangeOwner(Side? owner) => Owner = owner;
}
