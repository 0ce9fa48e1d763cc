/*
 * Estimates what building a tower is worth and picks the cell for it: Opponent calls Best for each
 * tower card in hand, with the number of tries set by its Strength. Of scores a single cell as the
 * Well bonus plus a score for the kind of tower, which comes from Guard, Help or one of its local
 * functions. All of them read the same Situation, whose Need raises the scores of guards and walls
 * and lowers those of mana sources and, above a threshold, of spawners. The scores compete with
 * each other and with spells, so changing one weight shifts the choice between kinds of card.
 */
using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;

namespace Server.Combat.Bot;

/// <summary>What a tower is worth on a cell.</summary>
static class TowerValue
{
    /// <summary>Map cells from a spawner to the other nexus.</summary>
    const int UsualMarch = 12;

    /// <summary>
    /// Cells are drawn with repetition, so fewer different ones than tries may be examined. If
    /// there is no place to build, or no score above -1, the Move has null Stats and Opponent skips
    /// it.
    /// </summary>
    public static Move Best(Situation now, EntityStats stats, int tries)
    {
        var best = new Move(null, default, -1);
        var cells = now.FindPlaces(stats);
        if (cells.Count == 0) return best;
        for (int i = 0; i < tries; i++)
        {
            var cell = cells[now.Battle.Random.Next(cells.Count)];
            double value = Of(now, stats, cell);
            if (value > best.Value) best = new(stats, cell, value);
        }
        return best;
    }

    /// <summary>
    /// For a footprint of several cells, the position, depth, fire and neighbouring path are all
    /// taken from its lowest corner.
    /// </summary>
    static double Of(Situation now, EntityStats stats, MapCell cell)
    {
        var place = now.Battle.Field.Grid.CellToWorld(cell);
        float depth = now.Depth(place);
        int fire = now.Fire(place);
        bool beside = Around(cell).Any(now.Battle.Field.IsPath);
        var weights = now.Weights;
        // The first arm that fits decides, so a tower with both an attack and a spawner is judged
        // only as a guard. The cap on Help bites at the fourth mended tower by default: 4 * 0.34 =
        // 1.36 is cut to 1.3.
        return Well(now, cell) + stats switch
        {
            { Attack: not null } => Guard(now, stats, place) - weights.GuardUnderFire * fire,
            { Spawner: not null } => Spawner(),
            { Area.BuildArea: > 1 } => Post(),
            { ManaSource: { } source } => ManaSource(source),
            { TimeTrigger: { } trigger } => Math.Min(1.3, Help(now, trigger, place)) - weights.HelperUnderFire * fire,
            _ => weights.Wall + weights.WallInNeed * now.Need + (depth is > 4 and < 8 ? weights.WallAhead : 0) + (beside ? 0.2 : 0)
        };

        double Spawner()
        {
            double onPath = beside ? weights.SpawnerOnPath : 0;
            double gain = weights.Spawner - weights.OtherSpawners * now.Spawners + weights.SpawnerAhead * depth + onPath;
            var (length, guards, company) = March.From(now, cell);
            // These three weights are 0 in Weights.Default, so the march matters only to a set
            // such as Planning. There, 10 cells, 2 guards and a company of 0.5 give 0.03 * 2 -
            // 0.14 * 2 + 0.17 * 0.5 = -0.135.
            gain += weights.ShortMarch * (UsualMarch - length) - weights.GuardedMarch * guards + weights.Company * company;
            // Need costs a spawner nothing up to 1.2; at its highest, 2.5, it takes off 0.25 * 1.3
            // = 0.325 by default.
            double value = gain - weights.SpawnerUnderFire * fire - weights.SpawnerInNeed * Math.Max(0, now.Need - 1.2);
            return now.Battle.TimeLeft < 25 ? value * 0.3 : value;
        }

        double Post()
        {
            double late = now.Battle.PlayTime > 100 ? weights.PostLate : 0;
            // By default, a post at depth 6 with the front at 5 earns 0.86 + 0.41 + 0.39 = 1.66
            // before fire and lateness are taken off.
            double foremost = depth > now.Front - 0.5 && depth < 9 ? weights.PostForemost : 0;
            return weights.Post + weights.PostAhead * (depth - now.Front) - weights.PostUnderFire * fire - late + foremost;
        }

        double ManaSource(ManaModule source)
        {
            // Only whole cooldowns that still fit into the match count. With 60 seconds left, a
            // cooldown of 8 and a MaxAmount of 10, income is 7; at a cost of 4 the default gain is
            // 0.38 * 3 = 1.14, and it turns negative once the source can't repay its cost.
            double income = Math.Min(source.MaxAmount, Math.Floor(now.Battle.TimeLeft / source.CooldownPvp));
            double gain = weights.ManaGain * (income - stats.Mana) - weights.OtherSources * now.Side.Towers.Count(Gives);
            return gain - weights.SourceAhead * depth - weights.SourceUnderFire * fire - weights.SourceInNeed * now.Need;
        }
    }

    /// <summary>
    /// Adds defence against pawns to attack on buildings, each only if the tower can target them.
    /// Need scales the covered paths but not the foes already near.
    /// </summary>
    static double Guard(Situation now, EntityStats stats, Vector2 place)
    {
        var attack = stats.Attack!;
        float reach = Situation.Reach(stats);
        double lanes = 0, foes = 0, walls = 0, siege = 0;
        if (attack.AvailableTargets.HasFlag(TargetTypeEnum.Pawn))
        {
            lanes = now.Battle.Field.Paths.Count(path => Vector2.Distance(path, place) <= reach + 0.2f);
            foes = now.Threat
                .Where(pawn => (attack.AvailableTargetsMoveType & pawn.Stats.MoveType) != 0)
                .Where(pawn => Vector2.Distance(pawn.Position, place) <= 1.25f * reach)
                .Sum(Situation.Worth);
        }
        foreach (var tower in now.Enemy.Towers)
        {
            // The target's own radius extends the reach, while anything closer than the blind
            // radius can't be hit.
            float distance = Vector2.Distance(tower.Position, place);
            bool isInReach = distance <= reach + tower.PhysicsRadius / 5 && distance >= attack.BlindRadius / 5;
            if (!isInReach || !attack.AvailableTargets.HasFlag(tower.TargetType)) continue;
            // The share of the nexus's health that the tower could shoot away in the time left: 20
            // damage a second for 60 seconds against 2400 health is 0.5.
            if (tower.Stats.IsNexus) siege = Math.Min(1, Situation.Power(stats) * now.Battle.TimeLeft / tower.Health);
            else walls++;
        }
        // Nine path points in reach count as full cover. Six of them at a Need of 1.5 give 0.5 *
        // 1.5 * 6 / 9 = 0.5 by default.
        double defence = now.Weights.Lanes * now.Need * Math.Min(1, lanes / 9) + now.Weights.Foes * foes;
        return defence + now.Weights.Buildings * Math.Min(3, walls) + now.Weights.Siege * siege;
    }

    /// <summary>
    /// A helper whose buffs can target towers counts each own tower nearby except the nexus; any
    /// other helper counts only spawners.
    /// </summary>
    static double Help(Situation now, TimeTriggerModule trigger, Vector2 place)
    {
        bool heals = trigger.Parts.OfType<BuffPart>().Any(part => part.Buffer.TargetType.HasFlag(TargetTypeEnum.Tower));
        int near = now.Side.Towers
            .Where(tower => !tower.Stats.IsNexus && (heals || tower.Stats.Spawner != null))
            .Count(tower => Vector2.Distance(tower.Position, place) < 3.2f);
        return (heals ? now.Weights.MendedTower : now.Weights.DrummedSpawner) * near;
    }

    /// <summary>
    /// A source that has given its full amount no longer counts against building another.
    /// </summary>
    static bool Gives(BattleTower tower) => tower.Stats is { IsNexus: false, ManaSource: { } source } && tower.ManaGiven < source.MaxAmount;

    /// <summary>The worth of a neutral tower beside the cell, which the new tower would capture.</summary>
    static double Well(Situation now, MapCell cell) =>
        Halden.Common.Helper.GetArea(cell, 1, 0).Any(other => now.Battle.Field.TowerAt(other) is { Owner: null }) ? now.Weights.Well : 0;

    /// <summary>
    /// Only the four cells that share an edge, so a path that touches just a corner does not count
    /// as beside.
    /// </summary>
    static MapCell[] Around(MapCell cell) => [new(cell.X, cell.Y + 1), new(cell.X + 1, cell.Y), new(cell.X, cell.Y - 1), new(cell.X - 1, cell.Y)];
}
