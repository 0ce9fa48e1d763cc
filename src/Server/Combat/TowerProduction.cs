using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>What towers do beside fighting: spawn pawns, run time triggers, give mana.</summary>
sealed class TowerProduction(Battle battle)
{
    int sent;

    public void Activate(BattleTower tower, double from)
    {
        tower.IsActive = true;
        tower.ActiveFrom = from;
        tower.NextSpawn = from + (tower.Stats.Spawner?.StartDelay ?? 0);
        RestartMana(tower, from);
        if (!tower.IsCutOff && tower.Owner != null) battle.Field.Open(tower);
        if (tower.Stats.TimeTrigger != null) RunTimeTrigger(tower, tower.Stats.TimeTrigger, from);
    }

    public void RestartMana(BattleTower tower, double from)
    {
        if (tower.Stats.ManaSource is { } source) tower.NextMana = from + battle.Mode.CooldownOf(source);
    }

    public void Spawn(BattleTower tower)
    {
        if (tower.Stats.Spawner is not { } spawner || !battle.IsDue(tower.NextSpawn)) return;
        var stats = battle.Content.Stats(spawner.PawnId, tower.Stats.Level);
        if (!battle.Mode.MaySpawn(tower.Owner!, stats, tower)) return;
        SpawnPawn(tower.Owner!, stats, SpawnCell(tower), tower);
        tower.NextSpawn = Math.Max(tower.NextSpawn, battle.Now - BattleRules.Step) + spawner.DelayAfter(++tower.Spawned);
    }

    /// <summary>A pawn appears and soon wakes. One too many is lost.</summary>
    /// <param name="spawner">None for a spell, which has its number instead.</param>
    public void SpawnPawn(Side side, EntityStats stats, MapCell cell, BattleTower? spawner, uint spellNumber = 0)
    {
        if (!battle.Mode.MaySpawn(side, stats, spawner)) return;
        var grid = battle.Field.Grid;
        int lane = sent++ % 3 - 1;
        var pawn = new BattlePawn(battle.NextEntityId(), stats, side, grid.CellToWorld(cell), side.IsTurned ? -lane : lane, grid)
        {
            Spawner = spawner
        };
        side.Pawns.Add(pawn);
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Created, new OnEntityCreatedCommand
        {
            entityId = pawn.EntityId,
            sourceId = new(stats.Id),
            playerId = side.Player,
            level = stats.Level,
            entityType = "pawn",
            parentId = spawner?.EntityId ?? feed.SpellId(spellNumber),
            position = feed.Index(pawn.PhysicPosition),
            payload = new() { activationDelay = (float)BattleRules.ActivationDelay }
        }));
        battle.Schedule.Add(battle.Now + BattleRules.ActivationDelay, () => pawn.IsActive = true);
    }

    /// <summary>Runs a time trigger in the same step as the clients: a step later a pawn may have left its circle.</summary>
    void RunTimeTrigger(BattleTower tower, TimeTriggerModule trigger, double due)
    {
        if (!tower.IsAlive) return;
        if (battle.IsDue(tower.FrozenUntil))
        {
            battle.PartRunner.Run(PartRun.On(tower, tower, trigger.Parts) with { Time = due });
            due += trigger.FireRate;
        }
        battle.Schedule.Add(Math.Max(due, tower.FrozenUntil), () => RunTimeTrigger(tower, trigger, due));
    }

    /// <summary>
    /// The player hears of his mana once a step, with the sources that gave. The other hears of the neutral ones among them:
    /// if one becomes his, he must know what is left in it.
    /// </summary>
    public void GiveMana(Side side)
    {
        var sources = new List<ManaChangeSource>();
        int amount = 0;
        foreach (var tower in battle.ManaSources(side))
        {
            if (!tower.IsActive || tower.Stats.ManaSource is not { } source || source.MaxAmount >= 0 && tower.ManaGiven >= source.MaxAmount) continue;
            if (side.Mana >= battle.MaxMana) tower.NextMana += BattleRules.Step;
            if (!battle.IsDue(tower.NextMana)) continue;
            tower.NextMana += battle.Mode.CooldownOf(source);
            int given = source.Amount + (tower.Stats.IsNexus ? battle.Mode.ExtraMana(side, source.Amount) : 0);
            tower.ManaGiven += given;
            amount += given;
            sources.Add(new() { entityId = tower.EntityId, delta = given });
        }
        if (sources.Count == 0) return;
        side.Mana = Math.Min(battle.MaxMana, side.Mana + amount);
        battle.Broadcast(feed =>
        {
            var told = feed.Side == side ? sources : sources.FindAll(source => battle.NeutralTowers.Any(well => well.EntityId == source.entityId));
            if (told.Count > 0) feed.Enqueue(MessageOrder.Mana, new OnChangeManaCommand { manaCount = feed.Side.Mana, sourceList = [.. told] });
        });
    }

    /// <summary>The free cell beside the tower: path before lawn, then the one nearer to the own end.</summary>
    MapCell SpawnCell(BattleTower tower)
    {
        var (x, y) = (tower.Anchor.X, tower.Anchor.Y);
        int size = tower.Stats.Size;
        var field = battle.Field;
        int direction = tower.Owner!.IsTurned ? -1 : 1;
        return Enumerable.Range(0, size)
            .SelectMany(i => new MapCell[] { new(x + i, y - 1), new(x - 1, y + i), new(x + size, y + i), new(x + i, y + size) })
            .Where(field.Grid.Contains)
            .MinBy(cell => (!field.IsFree(cell), !field.IsPath(cell), direction * field.Grid.GetIndex(cell)));
    }
}
