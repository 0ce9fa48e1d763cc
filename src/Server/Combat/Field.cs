using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Common;

namespace Server.Combat;

/// <summary>The ground of a battle: what it costs to walk, which towers stand on it, who may build where.</summary>
sealed class Field
{
    readonly int[] costs;
    readonly bool[] turf;
    readonly BattleTower?[] towers;

    public Field(MapData map, IEnumerable<PlayerId> players)
    {
        Grid = new(map.Size.X, map.Size.Y);
        var blocks = map.Turf.Select(entry => entry == 0 ? MoveTypeEnum.All : map.TurfIds[entry - 1].BlockTypes).ToArray();
        costs = [.. blocks.Select(Cost)];
        turf = [.. blocks.Select(types => types == MoveTypeEnum.None)];
        towers = new BattleTower?[blocks.Length];
        Areas = new(players, default, new(map.Size.X, map.Size.Y, 1));
        Paths = [.. Enumerable.Range(0, blocks.Length).Where(index => costs[index] == 1).Select(index => Grid.CellToWorld(Grid.GetPosition(index)))];
    }

    public MapGrid Grid { get; }
    public BuildAreas Areas { get; }
    /// <summary>The middles of all path cells.</summary>
    public Vector2[] Paths { get; }
    /// <summary>Grows whenever a tower comes or goes.</summary>
    public int Version { get; private set; }

    public BattleTower? TowerAt(MapCell cell) => Grid.Contains(cell) ? towers[Grid.GetIndex(cell)] : null;
    public bool IsPath(MapCell cell) => Grid.Contains(cell) && costs[Grid.GetIndex(cell)] == 1;
    public bool IsFree(MapCell cell) => Grid.Contains(cell) && IsFree(Grid.GetIndex(cell));
    public bool IsFree(int index) => costs[index] > 0 && towers[index] == null;
    public bool HasTower(int index) => towers[index] != null;
    /// <summary>Whether the ground itself carries a pawn, whatever stands on it.</summary>
    public bool IsGround(MapCell cell) => Grid.Contains(cell) && costs[Grid.GetIndex(cell)] > 0;
    /// <summary>Whether the ground itself carries a tower.</summary>
    public bool IsTurf(MapCell cell) => Grid.Contains(cell) && turf[Grid.GetIndex(cell)];
    /// <summary>What a step onto the cell costs; 0 for one that nobody can enter.</summary>
    public int CostOf(int index) => costs[index];

    public bool CanBuild(PlayerId player, MapCell cell) => IsTurf(cell) && TowerAt(cell) == null && Areas.IsBuildArea(player, cell);

    public void Place(BattleTower tower)
    {
        foreach (var cell in tower.Cells) towers[Grid.GetIndex(cell)] = tower;
        if (tower.Stats.Area != null) Areas.ExpandBlockArea(tower);
        Version++;
    }

    public void Remove(BattleTower tower)
    {
        foreach (var cell in tower.Cells) towers[Grid.GetIndex(cell)] = null;
        Close(tower);
        if (tower.Stats.Area != null) Areas.ShrinkBlockArea(tower);
        Version++;
    }

    /// <summary>Lets the player build around the tower.</summary>
    public void Open(BattleTower tower)
    {
        if (tower.IsOpen || tower.Stats.Area == null) return;
        tower.IsOpen = true;
        Areas.ExpandBuildArea(tower);
    }

    public void Close(BattleTower tower)
    {
        if (!tower.IsOpen) return;
        tower.IsOpen = false;
        Areas.ShrinkBuildArea(tower);
    }

    static int Cost(MoveTypeEnum blocks) =>
        blocks.HasFlag(MoveTypeEnum.Ground) ? 0 : blocks.HasFlag(MoveTypeEnum.Underground) ? 1 : BattleRules.LawnCost;
}
