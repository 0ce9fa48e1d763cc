using System.Numerics;
using Halden.Combat.Buffs;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;

namespace Server.Combat.Bot;

/// <summary>What a tower is worth on a cell.</summary>
static class TowerValue
{
    public static Move Best(Situation now, EntityStats kind, int tries)
    {
        var best = new Move(null, default, -1);
        if (now.Cells.Count == 0) return best;
        for (var i = 0; i < tries; i++)
        {
            var cell = now.Cells[now.Battle.Random.Next(now.Cells.Count)];
            var value = Of(now, kind, cell);
            if (value > best.Value) best = new(kind, cell, value);
        }
        return best;
    }

    static double Of(Situation now, EntityStats kind, MapCell cell)
    {
        var place = now.Battle.Field.Grid.CellToWorld(cell);
        var depth = now.Depth(place);
        var fire = now.Fire(place);
        var beside = Around(cell).Any(now.Battle.Field.IsPath);
        var weights = now.Weights;
        return Well(now, cell) + kind switch
        {
            { Attack: not null } => Guard(now, kind, place) - weights.GuardUnderFire * fire,
            { Spawner: not null } => (weights.Spawner - weights.OtherSpawners * now.Spawners + weights.SpawnerAhead * depth + (beside ? weights.SpawnerOnPath : 0)
                - weights.SpawnerUnderFire * fire - weights.SpawnerInNeed * Math.Max(0, now.Need - 1.2)) * (now.Battle.TimeLeft < 25 ? 0.3 : 1),
            { Area.BuildArea: > 1 } => weights.Post + weights.PostAhead * (depth - now.Front) - weights.PostUnderFire * fire
                - (now.Battle.PlayTime > 100 ? weights.PostLate : 0) + (depth > now.Front - 0.5 && depth < 9 ? weights.PostForemost : 0),
            { Source: { } source } => weights.ManaGain * (Math.Min(source.MaxAmount, Math.Floor(now.Battle.TimeLeft / source.CooldownPvp)) - kind.Mana)
                - weights.OtherSources * now.Side.Towers.Count(Gives) - weights.SourceAhead * depth - weights.SourceUnderFire * fire - weights.SourceInNeed * now.Need,
            { Pulse: { } pulse } => Math.Min(1.3, Help(now, pulse, place)) - weights.HelperUnderFire * fire,
            _ => weights.Wall + weights.WallInNeed * now.Need + (depth is > 4 and < 8 ? weights.WallAhead : 0) + (beside ? 0.2 : 0)
        };
    }

    static double Guard(Situation now, EntityStats kind, Vector2 place)
    {
        var attack = kind.Attack!;
        var reach = Situation.Reach(kind);
        double lanes = 0, foes = 0, walls = 0, siege = 0;
        if (attack.AvailableTargets.HasFlag(TargetTypeEnum.Pawn))
        {
            lanes = now.Battle.Field.Paths.Count(path => Vector2.Distance(path, place) <= reach + 0.2f);
            foes = now.Threat.Where(unit => (attack.AvailableTargetsMoveType & unit.Kind.MoveType) != 0 && Vector2.Distance(unit.Position, place) <= 1.25f * reach).Sum(Situation.Worth);
        }
        foreach (var tower in now.Enemy.Towers)
            if (attack.AvailableTargets.HasFlag(tower.Kind.IsNexus ? TargetTypeEnum.Nexus : TargetTypeEnum.Tower)
                && Vector2.Distance(tower.Position, place) is var distance && distance <= reach + tower.PhysicsRadius / 5 && distance >= attack.BlindRadius / 5)
            {
                if (tower.Kind.IsNexus) siege = Math.Min(1, Situation.Power(kind) * now.Battle.TimeLeft / tower.Health);
                else walls++;
            }
        return now.Weights.Lanes * now.Need * Math.Min(1, lanes / 9) + now.Weights.Foes * foes + now.Weights.Buildings * Math.Min(3, walls) + now.Weights.Siege * siege;
    }

    static double Help(Situation now, TimeTriggerModule pulse, Vector2 place)
    {
        var heals = pulse.Parts.OfType<BuffPart>().Any(part => part.Buffer.TargetType.HasFlag(TargetTypeEnum.Tower));
        var near = now.Side.Towers.Count(tower => !tower.Kind.IsNexus && Vector2.Distance(tower.Position, place) < 3.2f && (heals || tower.Kind.Spawner != null));
        return (heals ? now.Weights.MendedTower : now.Weights.DrummedSpawner) * near;
    }

    static bool Gives(BattleTower tower) => tower.Kind is { IsNexus: false, Source: { } source } && tower.ManaGiven < source.MaxAmount;

    /// <summary>A neutral tower beside the cell comes with it.</summary>
    static double Well(Situation now, MapCell cell) =>
        Halden.Common.Helper.GetArea(cell, 1, 0).Any(other => now.Battle.Field.TowerAt(other) is { Owner: null }) ? now.Weights.Well : 0;

    static MapCell[] Around(MapCell cell) => [new(cell.X, cell.Y + 1), new(cell.X + 1, cell.Y), new(cell.X, cell.Y - 1), new(cell.X - 1, cell.Y)];
}
