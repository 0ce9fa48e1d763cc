using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;

namespace Server.Combat.Bot;

/// <summary>The field as one player judges it. Lengths are map cells, worth is counted in mana.</summary>
sealed class Situation
{
    public Situation(Battle battle, Side side, Weights weights)
    {
        (Battle, Side, Weights) = (battle, side, weights);
        Threat = [.. side.Other.Units.Where(unit => Depth(unit.Position) < 7.5f)];
        var guards = side.Towers.Count(tower => tower.Kind is { Attack: not null, IsNexus: false });
        Need = Math.Min(2.5, 0.5 + Threat.Sum(Worth) / (1 + 0.7 * guards));
        Cells = [.. battle.Field.Areas.GetBuildArea(side.Player).Where(cell => battle.Field.CanBuild(side.Player, cell))];
        Spawners = side.Towers.Count(tower => tower.Kind.Spawner != null);
        Front = side.Towers.Max(tower => Depth(tower.Position));
    }

    public Battle Battle { get; }
    public Side Side { get; }
    public Weights Weights { get; }
    public Side Enemy => Side.Other;
    public List<BattlePawn> Threat { get; }
    /// <summary>How much defence is wanted, from 0.5 to 2.5.</summary>
    public double Need { get; }
    public List<MapCell> Cells { get; }
    public int Spawners { get; }
    /// <summary>Depth of the foremost tower.</summary>
    public float Front { get; }

    /// <summary>How far a point lies from the own castle towards the other.</summary>
    public float Depth(Vector2 point) => (point.Y - Side.Nexus.Position.Y) * (Side.IsTurned ? -1 : 1);

    public static double Worth(BattleEntity piece) =>
        piece is BattlePawn ? Math.Sqrt(piece.Health * (Power(piece.Kind) + 4)) / 75
        : piece.Kind.IsNexus ? 6
        : piece.Kind.Mana * (0.6 + 0.4 * piece.Health / piece.Kind.MaxHealth);

    /// <summary>Damage in a second.</summary>
    public static double Power(EntityStats kind) =>
        kind.Attack is { } attack ? attack.AttackParts.OfType<IDamagePart>().FirstOrDefault()?.GetDamage(kind.Level) / attack.FireRate ?? 0 : 0;

    public static float Reach(EntityStats kind) => kind.Attack!.AttackRadius / 5;

    /// <summary>How many enemy towers reach a place.</summary>
    public int Fire(Vector2 point) =>
        Enemy.Towers.Count(tower => tower.Kind.Attack is { } attack && attack.AvailableTargets.HasFlag(TargetTypeEnum.Tower) && Vector2.Distance(tower.Position, point) <= Reach(tower.Kind) + 0.4f);
}
