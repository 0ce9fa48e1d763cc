using System.Numerics;
using Halden.Combat.Buffs;
using Halden.Combat.Maps;
using Halden.Combat.Parts;

namespace Server.Combat.Bot;

/// <summary>What a spell is worth, at its best place.</summary>
static class SpellValue
{
    const int Tries = 8;

    public static Move Best(Situation now, EntityStats kind)
    {
        var parts = kind.SpellParts!;
        if (parts.OfType<SpawnPart>().Any()) return Drop(now, kind);
        var buffers = parts.OfType<BuffPart>().Select(part => part.Buffer).Where(buffer => !buffer.IsMapBuff).ToArray();
        var damage = parts.OfType<DamagePart>().Sum(part => part.GetDamage(kind.Level));
        var target = damage == 0 && buffers.Any(buffer => buffer.AvailablePlayers == AllyEnum.Player) ? now.Side : now.Enemy;
        var pieces = target.Pieces.Where(piece => piece.CanBeHit && !piece.Kind.IsNexus).ToArray();
        var blows = Blows(now.Battle);
        var buffs = buffers.SelectMany(buffer => buffer.BuffIds).Select(now.Battle.Content.Buff).ToArray();
        var values = pieces.ToDictionary(piece => piece, piece => damage > 0 ? Harm(now, piece, damage) : Situation.Worth(piece) * buffs.Sum(buff => Gain(now, buff, piece, kind.Level, blows.GetValueOrDefault(piece))));

        var best = new Move(null, default, 0);
        var radius = kind.Radius / 5 + 0.2f;
        foreach (var center in Pick(now.Battle.Random, pieces))
        {
            var value = pieces.Where(piece => Vector2.Distance(piece.Position, center.Position) <= radius).Sum(piece => values[piece]) / kind.Mana;
            if (value > best.Value) best = new(kind, now.Battle.Field.Grid.WorldToCell(center.Position), value);
        }
        if (damage > 0 && now.Battle.TimeLeft < BattleRules.DoubleMana)
        {
            var value = now.Weights.HitNexus * 10 * damage / now.Enemy.Nexus.Health / kind.Mana;
            if (value > best.Value) best = new(kind, now.Enemy.Nexus.Middle, value);
        }
        return best;
    }

    /// <summary>Units from the sky fall beside a tower that can't defend itself, else beside the castle.</summary>
    static Move Drop(Situation now, EntityStats kind)
    {
        BattleTower[] spots = [.. now.Enemy.Towers.Where(tower => tower.Kind.Attack == null && now.Fire(tower.Position) < 2)];
        if (spots.Length == 0) spots = [now.Enemy.Nexus];
        var spot = spots[now.Battle.Random.Next(spots.Length)];
        return new(kind, spot.Middle, (now.Battle.PlayTime > 20 ? now.Weights.Drop : 0) - now.Weights.DropUnderFire * now.Fire(spot.Position));
    }

    static double Harm(Situation now, BattleEntity piece, float damage) =>
        Situation.Worth(piece) * Math.Min(1, damage / piece.Health) * (damage >= piece.Health ? now.Weights.Kill : now.Weights.Harm);

    /// <param name="blows">Damage in a second that the piece is taking.</param>
    static double Gain(Situation now, BuffDef buff, BattleEntity piece, int level, double blows)
    {
        double Risk(float duration) => Math.Min(1, blows * duration / piece.Health);
        var weights = now.Weights;
        return buff switch
        {
            HealingBuff healing => weights.Mend * Math.Min(healing.Amount / 100, 1 - piece.Health / piece.Kind.MaxHealth) * (blows > 0 ? 1.5 : 1),
            DamageMultiplierBuff factor => piece.Kind.Attack == null ? 0 : weights.Protect * (1 - factor.Multiplier) * Risk(factor.Duration.GetValue(level)),
            SpeedBuff speed when piece is BattlePawn => speed.Value > 1 ? weights.Haste : now.Depth(piece.Position) < 9 ? weights.Slow : 0.1,
            FreezeBuff freeze => weights.Freeze + weights.FreezeInFight * Risk(freeze.Duration.GetValue(level)) + (piece.Target != null ? 0.2 : 0),
            _ => 0
        };
    }

    static Dictionary<BattleEntity, double> Blows(Battle battle)
    {
        var blows = new Dictionary<BattleEntity, double>();
        foreach (var attacker in battle.Sides.SelectMany(side => side.Pieces))
            if (attacker.Target is { } target) blows[target] = blows.GetValueOrDefault(target) + Situation.Power(attacker.Kind);
        return blows;
    }

    static BattleEntity[] Pick(Random random, BattleEntity[] pieces)
    {
        if (pieces.Length <= Tries) return pieces;
        var mixed = pieces.ToArray();
        random.Shuffle(mixed);
        return mixed[..Tries];
    }
}
