using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Data;
using Halden.Match.Commands;

namespace Server.Combat.Modes;

/// <summary>
/// Survival: one nexus in the fog must stand until the time is up. The enemy has no nexus, cards or mana, only the waves
/// of the map and its camps. No chance takes part, so the cards that were played are all that a saved match needs.
/// </summary>
sealed class Siege : BattleMode
{
    /// <summary>Seconds between two pawns of a wave at one gate.</summary>
    const double WaveInterval = 0.4;
    /// <summary>The share of the match after which the farthest camp wakes by itself.</summary>
    const double LastWaking = 0.6;
    /// <summary>Living pawns of all camps together.</summary>
    const int CampPawnCap = 30;
    /// <summary>Paths lead through towers at this cost, so that nobody can be walled in.</summary>
    public const int TowerCost = 30;
    /// <summary>Seconds for which the player's pawns keep their paths, although the enemies move.</summary>
    const double GoalInterval = 1;

    readonly SiegePlan plan;
    readonly FogMap fog;
    readonly PawnPaths enemyPaths;
    /// <summary>Of the player's pawns, by what they can hit.</summary>
    readonly Dictionary<(TargetTypeEnum, MoveTypeEnum), PawnPaths> playerPaths = [];
    double nextGoals;

    public Siege(Battle battle, SiegePlan plan)
    {
        Battle = battle;
        this.plan = plan;
        fog = new(default, new(battle.Field.Grid.Width, battle.Field.Grid.Height, 1));
        enemyPaths = new(battle.Field, Enemy, () => Player.Nexus.Cells, TowerCost);
    }

    public Battle Battle { get; }
    public Side Player => Battle.Sides[0];
    public Side Enemy => Battle.Sides[1];
    /// <summary>In the map's order, the fallen ones too.</summary>
    public Camp[] Camps { get; private set; } = [];
    public List<MapCell> RevealedCells { get; } = [];

    /// <summary>Of the cells that can be built on, rounded down.</summary>
    public int ExploredPercent => (int)MathF.Round(100 * fog.GetExploredArea(Battle.Field.IsTurf));
    /// <summary>Seconds that must be held.</summary>
    public int Length => plan.Length;
    public int SecondsHeld => Math.Clamp((int)(Battle.ClockTime + BattleRules.Step / 2), 0, plan.Length);
    /// <summary>The room for the player's pawns, in their capacities.</summary>
    public int Capacity => Battle.Settings.mobCapacity + Battle.ManaSources(Player).Sum(tower => tower.Stats.MobCapacity);

    public bool IsRevealed(MapCell cell) => fog.IsVisible(cell);

    public override void Begin()
    {
        // A source rests while its side is full, so the springs of camps keep their mana for the player.
        Enemy.Mana = Battle.MaxMana;
        PitchCamps();
        PlanWaves();
        OnTowerGained(Player.Nexus);
    }

    public override void Step()
    {
        if (!Battle.IsDue(nextGoals)) return;
        nextGoals = Battle.Now + GoalInterval;
        foreach (var paths in playerPaths.Values) paths.Outdate();
    }

    public override void OnTowerGained(BattleTower tower)
    {
        if (tower.Owner != Player || tower.Stats.FogRadius is not { } radius) return;
        RevealedCells.AddRange(fog.SetVisibleFrom(tower.Middle, radius));
        foreach (var camp in Camps.Where(camp => IsRevealed(camp.Fort.Middle))) camp.WakeAt(Math.Max(Battle.Now, Battle.Settings.startDelay));
    }

    public override void OnTowerDestroyed(BattleTower tower)
    {
        if (Array.Find(Camps, camp => camp.Fort == tower) is not { } fallen) return;
        Player.BonusCard = fallen.Card;
        Battle.Broadcast(feed => feed.Enqueue(MessageOrder.Bonus, new OnBonusCardCommand
        {
            cardId = new(fallen.Card),
            sourceEntityId = tower.EntityId
        }));
    }

    public override BattleResult? Judge()
    {
        if (!Player.Nexus.IsAlive) return new(Enemy, BattleEnd.Nexus);
        return SecondsHeld < plan.Length ? null : new(Player, BattleEnd.Time);
    }

    public override PawnPaths PathsOf(BattlePawn pawn)
    {
        if (pawn.Owner == Enemy) return enemyPaths;
        var attack = pawn.Stats.Attack!;
        var prey = (attack.AvailableTargets, attack.AvailableTargetsMoveType);
        if (!playerPaths.ContainsKey(prey)) playerPaths[prey] = new(Battle.Field, Player, () => GoalCells(attack), TowerCost);
        return playerPaths[prey];
    }

    public override BattleEntity? GoalOf(BattlePawn pawn) =>
        pawn.Owner == Enemy ? Player.Nexus : Goals(pawn.Stats.Attack!).MinBy(goal => Vector2.DistanceSquared(goal.Position, pawn.Position));

    /// <summary>Waves and spells have no limit: a wave that lacked a pawn would never end for the client.</summary>
    public override bool MaySpawn(Side side, EntityStats pawn, BattleTower? spawner)
    {
        if (spawner == null || IsGate(spawner)) return true;
        if (side == Enemy) return Enemy.Pawns.Count(other => !IsGate(other.Spawner)) < CampPawnCap;
        return Player.Pawns.Sum(other => other.Stats.Capacity) + pawn.Capacity <= Capacity;
    }

    public override float CooldownOf(ManaModule source) => source.CooldownPve;

    static bool IsGate(BattleTower? tower) => tower?.Stats.Tag == CardTag.SurvivalPortal;

    /// <summary>The enemy's pawns and forts that the player sees, and that an attack can hit.</summary>
    IEnumerable<BattleEntity> Goals(AttackModule attack) =>
        Enemy.Pawns.Concat<BattleEntity>(Camps.Select(camp => camp.Fort))
            .Where(goal => goal.CanBeHit && Attacks.MayHit(attack, goal) && IsRevealed(CellOf(goal)));

    /// <summary>Nobody follows a flyer onto water or rock.</summary>
    IEnumerable<MapCell> GoalCells(AttackModule attack) => Goals(attack).Select(CellOf).Where(Battle.Field.IsGround);

    MapCell CellOf(BattleEntity entity) => Battle.Field.Grid.WorldToCell(entity.Position);
    BattleTower? TowerAt(int tile) => Battle.Field.TowerAt(Battle.Field.Grid.GetPosition(tile));

    /// <summary>Camps that nobody finds wake one after the other, the nearest first.</summary>
    void PitchCamps()
    {
        Camps = [.. (Battle.Content.Map(plan.MapId).Camps ?? []).Zip(plan.CampCards, Pitch)];
        var byDistance = Camps.OrderBy(camp => Vector2.DistanceSquared(camp.Fort.Position, Player.Nexus.Position));
        foreach (var (place, camp) in byDistance.Index())
            camp.WakeAt(Battle.Settings.startDelay + LastWaking * plan.Length * (place + 1) / Camps.Length);
    }

    Camp Pitch(int[] tiles, string card)
    {
        var fort = TowerAt(tiles[0]) ?? throw new InvalidDataException($"A camp of {plan.MapId} has no fort.");
        BattleTower[] towers = [.. tiles.Skip(1).Select(TowerAt).OfType<BattleTower>()];
        foreach (var tower in towers) Battle.Energy.Connect(tower, fort);
        return new(tiles[0], fort, towers, card);
    }

    void PlanWaves()
    {
        foreach (var group in Battle.Content.Waves(plan.MapId))
        {
            var gate = TowerAt(group.Gate);
            if (gate == null || !IsGate(gate)) throw new InvalidDataException($"A wave of {plan.MapId} enters where no gate stands.");
            foreach (var (place, pawn) in group.Pawns.Index())
            {
                var stats = Battle.Content.Stats(pawn, plan.EnemyLevel);
                Battle.Schedule.Add(group.Time + place * WaveInterval, () => Battle.Production.SpawnPawn(Enemy, stats, gate.Anchor, gate));
            }
        }
    }
}
