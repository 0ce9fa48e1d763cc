using System.Numerics;
using Halden.Combat.Buffs;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;

namespace Server.Combat.Bot;

/// <summary>What a tower is worth on a cell.</summary>
static class TowerValue
{
    public static Move Best(Situation now, Kind kind, int tries)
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

    static double Of(Situation now, Kind kind, MapCell cell)
    {
        var place = now.Battle.Field.Grid.CellToWorld(cell);
        var depth = now.Depth(place);
        var fire = now.Fire(place);
        var beside = Around(cell).Any(now.Battle.Field.IsPath) ? 0.2 : 0;
        return Well(now, cell) + kind switch
        {
            { Attack: not null } => Guard(now, kind, place) - 0.35 * fire,
            { Spawner: not null } => (1.25 - 0.12 * now.Spawners + 0.02 * depth + beside - 0.4 * fire - 0.25 * Math.Max(0, now.Need - 1.2)) * (now.Battle.TimeLeft < 25 ? 0.3 : 1),
            { Area.BuildArea: > 1 } => 0.5 + 0.35 * (depth - now.Front + 1) - 0.4 * fire - (now.Battle.PlayTime > 100 ? 0.3 : 0) + (depth > now.Front - 0.5 && depth < 9 ? 0.4 : 0),
            { Source: not null } => (now.Battle.TimeLeft > 70 ? 1.5 : 0) - 0.5 * now.Side.Towers.Count(Gives) - 0.05 * depth - 0.5 * fire - 0.3 * now.Need,
            { Pulse: { } pulse } => Math.Min(1.3, Help(now, pulse, place)) - 0.3 * fire,
            _ => 0.3 + 0.3 * now.Need + (depth is > 4 and < 8 ? 0.2 : 0) + beside
        };
    }

    static double Guard(Situation now, Kind kind, Vector2 place)
    {
        var attack = kind.Attack!;
        var reach = Situation.Reach(kind);
        double lanes = 0, foes = 0, walls = 0;
        if (attack.AvailableTargets.HasFlag(TargetTypeEnum.Pawn))
        {
            lanes = now.Battle.Field.Paths.Count(path => Vector2.Distance(path, place) <= reach + 0.2f);
            foes = now.Threat.Where(unit => (attack.AvailableTargetsMoveType & unit.Kind.MoveType) != 0 && Vector2.Distance(unit.Position, place) <= 1.25f * reach).Sum(Situation.Worth);
        }
        foreach (var tower in now.Enemy.Towers)
            if (attack.AvailableTargets.HasFlag(tower.Kind.IsCastle ? TargetTypeEnum.Nexus : TargetTypeEnum.Tower)
                && Vector2.Distance(tower.Position, place) is var distance && distance <= reach + tower.PhysicsRadius / 5 && distance >= attack.BlindRadius / 5)
                walls += tower.Kind.IsCastle ? 2 : 1;
        return 0.5 * now.Need * Math.Min(1, lanes / 9) + 0.35 * foes + 0.45 * Math.Min(3, walls);
    }

    static double Help(Situation now, TimeTriggerModule pulse, Vector2 place)
    {
        var heals = pulse.Parts.OfType<BuffPart>().Any(part => part.Buffer.TargetType.HasFlag(TargetTypeEnum.Tower));
        var near = now.Side.Towers.Count(tower => !tower.Kind.IsCastle && Vector2.Distance(tower.Position, place) < 3.2f && (heals || tower.Kind.Spawner != null));
        return (heals ? 0.25 : 0.4) * near;
    }

    static bool Gives(Tower tower) => tower.Kind is { IsCastle: false, Source: { } source } && tower.ManaGiven < source.MaxAmount;

    /// <summary>A neutral tower beside the cell comes with it.</summary>
    static double Well(Situation now, MapCell cell) =>
        Halden.Common.Helper.GetArea(cell, 1, 0).Any(other => now.Battle.Field.TowerAt(other) is { Owner: null }) ? 0.5 : 0;

    static MapCell[] Around(MapCell cell) => [new(cell.X, cell.Y + 1), new(cell.X + 1, cell.Y), new(cell.X, cell.Y - 1), new(cell.X - 1, cell.Y)];
}
