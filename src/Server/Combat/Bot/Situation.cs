using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Common;

namespace Server.Combat.Bot;

/// <summary>The field as one player judges it. Lengths are map cells, worth is counted in mana.</summary>
sealed class Situation
{
    public Situation(Battle battle, Side side, Weights weights, PawnPaths paths)
    {
        Battle = battle;
        Side = side;
        Weights = weights;
        Paths = paths;
        Threat = [.. side.Other.Pawns.Where(pawn => Depth(pawn.Position) < 7.5f)];
        int guards = side.Towers.Count(tower => tower.Stats is { Attack: not null, IsNexus: false });
        Need = Math.Min(2.5, 0.5 + Threat.Sum(Worth) / (1 + 0.7 * guards));
        Cells = [.. battle.Field.Areas.GetBuildArea(side.Player).Where(cell => battle.Field.CanBuild(side.Player, cell))];
        Spawners = side.Towers.Count(tower => tower.Stats.Spawner != null);
        Front = side.Towers.Max(tower => Depth(tower.Position));
    }

    public Battle Battle { get; }
    public Side Side { get; }
    public Weights Weights { get; }
    /// <summary>The paths of the player's own pawns.</summary>
    public PawnPaths Paths { get; }
    public Side Enemy => Side.Other;
    public List<BattlePawn> Threat { get; }
    /// <summary>How much defence is wanted, from 0.5 to 2.5.</summary>
    public double Need { get; }
    public List<MapCell> Cells { get; }
    public int Spawners { get; }
    /// <summary>For each own spawner the cells that its pawns walk.</summary>
    public HashSet<MapCell>[] SpawnerWays =>
        field ??= [.. Side.Towers.Where(tower => tower.Stats.Spawner != null).Select(tower => Paths.From(tower.Anchor).ToHashSet())];
    /// <summary>Depth of the foremost tower.</summary>
    public float Front { get; }

    /// <summary>The cells on which a tower's whole footprint may stand, each as its lowest corner.</summary>
    public List<MapCell> FindPlaces(EntityStats stats) =>
        stats.Size == 1 ? Cells : Cells.FindAll(corner => Helper.GetPositionsFromSize(corner, stats.Size).All(Cells.Contains));

    /// <summary>How far a point lies from its own nexus towards the other.</summary>
    public float Depth(Vector2 point) => (point.Y - Side.Nexus.Position.Y) * (Side.IsTurned ? -1 : 1);

    public static double Worth(BattleEntity entity) =>
        entity is BattlePawn ? Math.Sqrt(entity.Health * (Power(entity.Stats) + 4)) / 75
        : entity.Stats.IsNexus ? 6
        : entity.Stats.Mana * (0.6 + 0.4 * entity.Health / entity.Stats.MaxHealth);

    /// <summary>Damage in a second.</summary>
    public static double Power(EntityStats stats) =>
        stats.Attack is { } attack ? attack.AttackParts.OfType<IDamagePart>().FirstOrDefault()?.GetDamage(stats.Level) / attack.FireRate ?? 0 : 0;

    public static float Reach(EntityStats stats) => stats.Attack!.AttackRadius / 5;

    /// <summary>How many enemy towers reach a place.</summary>
    public int Fire(Vector2 point) =>
        Enemy.Towers.Count(tower => tower.Stats.Attack is { } attack
            && attack.AvailableTargets.HasFlag(TargetTypeEnum.Tower)
            && Vector2.Distance(tower.Position, point) <= Reach(tower.Stats) + 0.4f);
}
