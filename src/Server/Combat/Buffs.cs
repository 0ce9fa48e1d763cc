/*
 * Applies buffs to entities and building bans to the map, and takes them back when their time is
 * up. The public Give picks entities through Choose and MayAffect and hands each buff to the
 * private Give, which heals at once or records an end through Keep or Freeze. Ends are held in
 * three places: entity.Buffs for speed and damage factors, which are reset only when Expire is
 * called for the entity; FrozenUntil for freezes; and blocks, together with the battle's schedule,
 * for bans. SpellValue also relies on MayAffect, so a change there alters which targets the
 * computer player considers.
 */
using System.Numerics;
using Halden.Combat.Buffs;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Match.Commands;
using Buffer = Halden.Combat.Buffs.Buffer;

namespace Server.Combat;

/// <summary>
/// Gives buffs and ends them. Clients apply all but freezes by themselves, so the rules are theirs: factors are set, not
/// multiplied, and the first buff that ends sets 1 again.
/// </summary>
sealed class Buffs(Battle battle)
{
    /// <summary>
    /// The latest end of each running ban, by side, centre cell, width and height. Bans that differ
    /// in centre or size are tracked apart, even where they overlap.
    /// </summary>
    readonly Dictionary<(Side, MapCell, int, int), double> blocks = [];

    public void Give(Buffer buffer, PartRun run)
    {
        // This query is lazy and looks the buffs up again for each entity. Keep finds a running
        // buff with ==, so repeated lookups of an id must give equal buffs.
        var buffs = buffer.BuffIds.Select(battle.Content.Buff);
        if (buffer.IsMapBuff)
        {
            // A map buffer acts only through its building bans; other buffs in it have no effect.
            // Block reads the first target, so the run must have one.
            foreach (var block in buffs.OfType<BlockBuildingBuff>()) Block(block, buffer, run);
            return;
        }
        // Both the targets and the entities chosen for each are copied into lists of their own
        // first, so effects may change the underlying collections during the loop.
        foreach (var target in run.Targets.ToArray())
            foreach (var entity in Choose(buffer, run, target))
                foreach (var buff in buffs)
                    Give(buff, entity, run);
    }

    public void Expire(BattleEntity entity)
    {
        // Runs backwards because RemoveAt shifts the later entries down.
        for (int i = entity.Buffs.Count - 1; i >= 0; i--)
        {
            if (!battle.IsDue(entity.Buffs[i].End)) continue;
            // With a factor of 1.5 until second 10 and another of 0.5 until second 12, the entity
            // has 0.5 until 10 and then 1, although the second buff stays listed until 12.
            if (entity.Buffs[i].Buff is DamageMultiplierBuff) entity.DamageFactor = 1;
            else if (entity.Buffs[i].Buff is SpeedBuff && entity is BattlePawn pawn) pawn.SpeedFactor = 1;
            entity.Buffs.RemoveAt(i);
        }
    }

    /// <summary>Who is ally or enemy counts from the side of the one who was hit, or from that of a spell's caster.</summary>
    List<BattleEntity> Choose(Buffer buffer, PartRun run, PartTarget target)
    {
        var side = target.Entity?.Owner ?? run.Side;
        var center = battle.Field.Grid.PhysicsWorldToCell(target.Entity?.Position ?? target.To);
        IEnumerable<BattleEntity> around = buffer.AvailablePlayers switch
        {
            AllyEnum.Player => side.Entities,
            AllyEnum.Enemy => side.Other.Entities,
            _ => side.Entities.Concat(side.Other.Entities)
        };
        // A buffer of type Target finds nobody when the run hit a place, since there is no entity
        // to match.
        var found = (buffer.Type switch
        {
            BufferTypeEnum.Target => around.Where(entity => entity == target.Entity),
            BufferTypeEnum.RectArea => MathUtils.OverlapRect(around, center, new(buffer.Width, buffer.Height)),
            _ => around.Where(entity => entity.IsWithin(center, buffer.Radius))
        }).Where(entity => entity.CanBeHit && MayAffect(buffer, entity, target.Entity)).ToList();
        // Below 1 there is no limit and health does not matter. With a limit only wounded entities
        // qualify, whatever the buff does, and those nearest to the source, or to the place hit if
        // there is none, come first.
        if (buffer.TargetsCount < 1) return found;
        var origin = run.Source?.Position ?? target.To;
        var wounded = found.Where(entity => entity.Health < entity.Stats.MaxHealth);
        return [.. wounded.OrderBy(entity => Vector2.DistanceSquared(entity.Position, origin)).Take(buffer.TargetsCount)];
    }

    /// <param name="owner">Around whom the buffer works; none for a place.</param>
    public static bool MayAffect(Buffer buffer, BattleEntity entity, BattleEntity? owner = null)
    {
        // Self is added to the entity's own type only if it is the owner. Without an owner, as in
        // SpellValue, nobody gains it. An entity whose move type is None skips the second check.
        var type = entity.TargetType;
        if (entity == owner) type |= TargetTypeEnum.Self;
        var moveType = entity.Stats.MoveType;
        return (buffer.TargetType & type) != 0 && (moveType == MoveTypeEnum.None || (buffer.TargetMoveType & moveType) != 0);
    }

    /// <summary>
    /// Healing takes effect at once and leaves no entry in entity.Buffs. A buff whose condition
    /// fails, such as speed on a tower, is dropped without a trace.
    /// </summary>
    void Give(BuffDef buff, BattleEntity entity, PartRun run)
    {
        switch (buff)
        {
            case HealingBuff healing when entity.Health < entity.Stats.MaxHealth:
                battle.HealthRules.Heal(entity, healing.Amount, run.Source);
                break;
            case SpeedBuff speed when entity is BattlePawn pawn:
                if (Keep(entity, buff, speed.Duration, run)) pawn.SpeedFactor = speed.Value;
                break;
            case DamageMultiplierBuff factor when entity.Stats.Attack != null:
                if (Keep(entity, buff, factor.Duration, run)) entity.DamageFactor = factor.Multiplier;
                break;
            case FreezeBuff freeze when entity.Stats.Attack != null || entity.Stats.Spawner != null:
                Freeze(entity, freeze, run);
                break;
        }
    }

    /// <summary>Given again, a buff lasts until the later end.</summary>
    bool Keep(BattleEntity entity, BuffDef buff, LevelData duration, PartRun run)
    {
        double end = battle.Now + duration.GetValue(run.Level);
        int known = entity.Buffs.FindIndex(other => other.Buff == buff);
        // False tells the caller to leave the factor alone. If the buff runs until 12, a new end
        // of 10 changes nothing, while 14 replaces the entry and sets the factor again. Two
        // different buffs of the same kind both stay listed, and the one given last sets the
        // factor.
        if (known >= 0 && entity.Buffs[known].End >= end) return false;
        if (known >= 0) entity.Buffs.RemoveAt(known);
        entity.Buffs.Add(new(buff, end));
        return true;
    }

    void Freeze(BattleEntity entity, FreezeBuff freeze, PartRun run)
    {
        double end = battle.Now + freeze.Duration.GetValue(run.Level);
        // A freeze that would not last longer than the current one is dropped before the
        // broadcast, so clients hear only of freezes that extend the time.
        if (end <= entity.FrozenUntil) return;
        entity.FrozenUntil = end;
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Freeze, new OnEntityFreezeCommand
        {
            playerId = run.Side.Player,
            buffId = freeze.Id,
            buffLevel = run.Level,
            sourceId = run.Source?.EntityId ?? default,
            targetId = entity.EntityId
        }));
    }

    /// <summary>Nobody of that side builds around the place for a while.</summary>
    void Block(BlockBuildingBuff block, Buffer buffer, PartRun run)
    {
        var cell = battle.Field.Grid.WorldToCell(run.Targets[0].To);
        double end = battle.Now + block.Duration.GetValue(run.Level);
        foreach (var side in battle.Sides)
        {
            // AllyEnum.Player bans only the caster's side and AllyEnum.Enemy only the other; any
            // other value bans both.
            if (buffer.AvailablePlayers == AllyEnum.Player && side != run.Side || buffer.AvailablePlayers == AllyEnum.Enemy && side == run.Side) continue;
            var key = (side, cell, block.Width, block.Height);
            bool runs = blocks.TryGetValue(key, out double known);
            if (runs && known >= end) continue;
            blocks[key] = end;
            // Width and Height count cells to each side of the centre: 1 and 2 cover 3 columns by
            // 5 rows, 15 cells.
            var columns = Enumerable.Range(cell.X - block.Width, 2 * block.Width + 1);
            var rows = Enumerable.Range(cell.Y - block.Height, 2 * block.Height + 1);
            MapCell[] cells = [.. from y in rows from x in columns select new MapCell(x, y)];
            // A renewed ban only moves its end, because its cells are already marked; marking and
            // clearing happen once each per ban.
            if (!runs) battle.Field.Areas.UpdateBlockArea(cells, true, [side.Player]);
            battle.Schedule.Add(end, () =>
            {
                // Each extension schedules a callback of its own, and only the one for the latest
                // end may lift the ban. If a ban until 20 is extended to 26, the callback at 20
                // reads 26 and leaves, and the one at 26 clears the cells.
                if (!battle.IsDue(blocks[key])) return;
                blocks.Remove(key);
                battle.Field.Areas.UpdateBlockArea(cells, false, [side.Player]);
            });
        }
    }
}
