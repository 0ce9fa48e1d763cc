/*
 * Prices a spell for the computer player: Opponent calls Best for each card in hand that is not a
 * tower and weighs the returned Move against the other cards. Best hands spells that spawn pawns
 * to Drop. For the rest it values each entity that can be affected, through Harm if the spell
 * deals damage and through Gain if it only gives buffs, then adds up those values around a few
 * centres. A Move without Stats means that nothing gained was found, and Opponent passes over it.
 */
using System.Numerics;
using Halden.Combat.Buffs;
using Halden.Combat.Parts;

namespace Server.Combat.Bot;

/// <summary>What a spell is worth, at its best place.</summary>
static class SpellValue
{
    const int Tries = 8;

    public static Move Best(Situation now, EntityStats stats)
    {
        var parts = stats.SpellParts!;
        if (parts.OfType<SpawnPart>().Any()) return Drop(now, stats);
        var buffers = parts.OfType<BuffPart>().Select(part => part.Buffer).Where(buffer => !buffer.IsMapBuff).ToArray();
        float damage = parts.OfType<DamagePart>().Sum(part => part.GetDamage(stats.Level));
        // One buffer meant for the caster's own side is enough to aim a spell without damage at
        // own entities; any damage turns it on the enemy.
        var side = damage == 0 && buffers.Any(buffer => buffer.AvailablePlayers == AllyEnum.Player) ? now.Side : now.Enemy;
        bool IsAffected(BattleEntity entity) => damage > 0 || Array.Exists(buffers, buffer => Buffs.MayAffect(buffer, entity));
        var entities = side.Entities.Where(entity => entity.CanBeHit && !entity.Stats.IsNexus && IsAffected(entity)).ToArray();
        var blows = Blows(now.Battle);
        var buffs = buffers.SelectMany(buffer => buffer.BuffIds).Select(now.Battle.Content.Buff).ToArray();
        double BuffGain(BattleEntity entity) => buffs.Sum(buff => Gain(now, buff, entity, stats.Level, blows.GetValueOrDefault(entity)));
        double Value(BattleEntity entity) => damage > 0 ? Harm(now, entity, damage) : Situation.Worth(entity) * BuffGain(entity);
        var values = entities.ToDictionary(entity => entity, Value);

        var best = new Move(null, default, 0);
        float radius = stats.Radius / 5 + 0.2f;
        foreach (var center in Pick(now.Battle.Random, entities))
        {
            // Dividing by the cost gives the gain for each mana spent: entities worth 1.5 and 0.9
            // inside the circle of a spell for 3 mana make 0.8.
            double value = entities.Where(entity => Vector2.Distance(entity.Position, center.Position) <= radius).Sum(entity => values[entity]) / stats.Mana;
            if (value > best.Value) best = new(stats, now.Battle.Field.Grid.WorldToCell(center.Position), value);
        }
        if (damage > 0 && now.Battle.TimeLeft < BattleRules.DoubleMana)
        {
            // The nexus is left out of the entities above, so it is weighed here by itself. With
            // HitNexus 5, damage 100, 2000 health left and a cost of 4 this is 5 * 10 * 100 / 2000
            // / 4 = 0.625, and it rises as the nexus weakens.
            double value = now.Weights.HitNexus * 10 * damage / now.Enemy.Nexus.Health / stats.Mana;
            if (value > best.Value) best = new(stats, now.Enemy.Nexus.Middle, value);
        }
        return best;
    }

    /// <summary>Pawns from the sky fall beside a tower that can't defend itself, else beside the nexus.</summary>
    static Move Drop(Situation now, EntityStats stats)
    {
        BattleTower[] spots = [.. now.Enemy.Towers.Where(tower => tower.Stats.Attack == null && now.Fire(tower.Position) < 2)];
        if (spots.Length == 0) spots = [now.Enemy.Nexus];
        var spot = spots[now.Battle.Random.Next(spots.Length)];
        // In the first 20 seconds only the penalty for fire remains, so the value is zero or below
        // and Opponent does not choose the card.
        return new(stats, spot.Middle, (now.Battle.PlayTime > 20 ? now.Weights.Drop : 0) - now.Weights.DropUnderFire * now.Fire(spot.Position));
    }

    /// <summary>
    /// Damage beyond the remaining health adds nothing, but a kill takes its own weight. By
    /// default, 50 damage to an entity worth 2 with 200 health gives 2 * 0.25 * 0.5 = 0.25, while
    /// 200 damage gives 2 * 1 * 1.2 = 2.4.
    /// </summary>
    static double Harm(Situation now, BattleEntity entity, float damage) =>
        Situation.Worth(entity) * Math.Min(1, damage / entity.Health) * (damage >= entity.Health ? now.Weights.Kill : now.Weights.Harm);

    /// <param name="blows">Damage in a second that the entity is taking.</param>
    static double Gain(Situation now, BuffDef buff, BattleEntity entity, int level, double blows)
    {
        // The share of its present health that the entity stands to lose in that time, at most 1:
        // 20 damage a second for 5 seconds against 200 health is 0.5.
        double Risk(float duration) => Math.Min(1, blows * duration / entity.Health);
        var weights = now.Weights;
        // Healing counts only up to the missing share of health: an Amount of 30 on an entity at
        // 90 percent counts 0.1 instead of 0.3, and half as much again while it is being attacked.
        return buff switch
        {
            HealingBuff healing => weights.Mend * Math.Min(healing.Amount / 100, 1 - entity.Health / entity.Stats.MaxHealth) * (blows > 0 ? 1.5 : 1),
            DamageMultiplierBuff factor => entity.Stats.Attack == null ? 0 : weights.Protect * (1 - factor.Multiplier) * Risk(factor.Duration.GetValue(level)),
            SpeedBuff speed when entity is BattlePawn => speed.Value > 1 ? weights.Haste : now.Depth(entity.Position) < 9 ? weights.Slow : 0.1,
            FreezeBuff freeze => weights.Freeze + weights.FreezeInFight * Risk(freeze.Duration.GetValue(level)) + (entity.Target != null ? 0.2 : 0),
            _ => 0
        };
    }

    /// <summary>
    /// Adds up the Power of the attackers on both sides by their current target. An entity that
    /// nobody targets has no entry, which Best reads as 0.
    /// </summary>
    static Dictionary<BattleEntity, double> Blows(Battle battle)
    {
        var blows = new Dictionary<BattleEntity, double>();
        foreach (var attacker in battle.Sides.SelectMany(side => side.Entities))
            if (attacker.Target is { } target) blows[target] = blows.GetValueOrDefault(target) + Situation.Power(attacker.Stats);
        return blows;
    }

    static BattleEntity[] Pick(Random random, BattleEntity[] entities)
    {
        // The limit holds for the centres tried, not for the entities summed around each. The
        // shuffle works on a copy, so the caller's array keeps its order.
        if (entities.Length <= Tries) return entities;
        var mixed = entities.ToArray();
        random.Shuffle(mixed);
        return mixed[..Tries];
    }
}
