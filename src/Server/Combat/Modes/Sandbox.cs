using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Common;
using Server.Host;

namespace Server.Combat.Modes;

/// <summary>
/// A training: it begins with a board that its player has built, and both sides may play any card at any time.
/// On a survival map the enemy has forts in place of a nexus, and no waves.
/// </summary>
/// <param name="board">From the client, so nothing in it is taken on trust. Its ground is ignored.</param>
sealed class Sandbox(Battle battle, MapData board) : BattleMode
{
    readonly MapData map = battle.Content.Map(board.MapId);
    readonly Dictionary<Side, PawnPaths> paths = [];

    public override bool UsesTowersOfMap => false;
    public override bool LimitsCards => false;

    /// <summary>The towers keep the client's ids: it builds them again by itself.</summary>
    public override void Begin()
    {
        if (board.Entities.Length != map.Entities.Length) throw new Refusal("The board is not as large as its map");
        if (board.EntityIds.Contains(null)) throw new Refusal("The board lists a tower that is none");
        var towers = new Dictionary<EntityId, BattleTower>();
        foreach (var (place, entity) in board.EntityIds.Index())
        {
            var tower = Make(entity, Array.IndexOf(board.Entities, place + 1));
            if (entity.EntityId == default || !towers.TryAdd(entity.EntityId, tower)) throw new Refusal("Each tower needs an id of its own");
            battle.SetUp(tower);
            if (entity.ParentId != default) Connect(tower, towers.GetValueOrDefault(entity.ParentId));
        }
        foreach (var side in battle.Sides)
        {
            int nexuses = map.EntityIds.Count(entity => entity.IsNexus && battle.SideOf(entity.Faction) == side);
            if (side.Towers.Count(tower => tower.Stats.IsNexus) != nexuses) throw new Refusal("The board needs the nexuses of its map");
            paths[side] = new(battle.Field, side, () => Goals(side).SelectMany(goal => goal.Cells), map.IsPvP ? 0 : Siege.TowerCost);
        }
    }

    /// <summary>Nobody wins by time.</summary>
    public override BattleResult? Judge()
    {
        var standing = Array.FindAll(battle.Sides, side => side.Nexus is not { IsAlive: false });
        if (standing.Length < 2) return new(standing.SingleOrDefault(), BattleEnd.Nexus);
        return battle.TimeLeft > 0 ? null : new(null, BattleEnd.Time);
    }

    public override PawnPaths PathsOf(BattlePawn pawn) => paths[pawn.Owner!];
    public override BattleEntity? GoalOf(BattlePawn pawn) => Goals(pawn.Owner!).MinBy(goal => Vector2.DistanceSquared(goal.Position, pawn.Position));
    public override bool MaySpawn(Side side, EntityStats pawn, BattleTower? spawner) => side.Pawns.Count < BattleRules.PawnCap;
    public override float CooldownOf(ManaModule source) => source.CooldownPvp;

    /// <summary>The other side's nexus, or its forts.</summary>
    static IEnumerable<BattleTower> Goals(Side side) => side.Other.Towers.Where(tower => tower is { IsRoot: true, CanBeHit: true });

    /// <param name="index">Of its lowest cell; -1 for none.</param>
    BattleTower Make(MapData.EntityInfo entity, int index)
    {
        if (!Enum.IsDefined(entity.Faction)) throw new Refusal("There is no such faction");
        var side = battle.SideOf(entity.Faction);
        string card = entity.Id.Value ?? "";
        bool isOfMap = Array.Exists(map.EntityIds, own => own.Id == entity.Id && own.Faction == entity.Faction);
        bool isKnown = isOfMap || side != null && side.Contender.Deck.Contains(card);
        if (!isKnown) throw new Refusal($"'{card}' can't stand on this board");
        var stats = battle.Content.Stats(card, battle.Sides[0].Contender.CardLevel(card));
        if (!stats.IsTower) throw new Refusal($"{card} is no tower");

        var field = battle.Field;
        if (index < 0) throw new Refusal($"{card} stands nowhere");
        var tower = new BattleTower(entity.EntityId, stats, side, field.Grid.GetPosition(index), field.Grid);
        if (!Array.TrueForAll(tower.Cells, field.IsFree)) throw new Refusal($"There is no room for {card}");
        return tower;
    }

    void Connect(BattleTower tower, BattleTower? parent)
    {
        if (parent == null || parent == tower || parent.Owner != tower.Owner) throw new Refusal("A parent is an earlier tower of the same side");
        battle.Energy.Connect(tower, parent);
    }
}
