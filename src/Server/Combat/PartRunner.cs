/*
 * Works through the parts of a PartRun in order. Start puts the run on the battle's schedule, and
 * Run hands one part after another to Do until one returns a wait, then schedules itself again
 * with the same PartRun, which remembers the position, due time and targets. Parts that aim
 * rewrite the run's targets, so the order of the list decides whom later damage or spawns reach.
 */
using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Combat.Projectiles;

namespace Server.Combat;

/// <summary>Carries out part lists, each part on what the ones before it aimed at.</summary>
sealed class PartRunner(Battle battle, Buffs buffs)
{
    MapGrid Grid => battle.Field.Grid;

    /// <summary>Runs the list from the next step on.</summary>
    public void Start(PartRun run)
    {
        run.Time = battle.Now;
        battle.Schedule.Add(run.Time, () => Run(run));
    }

    public void Run(PartRun run)
    {
        // Next moves on before the part is done, so a run that resumes after a wait starts with
        // the part behind it.
        while (run.Next < run.Parts.Count)
            if (Do(run.Parts[run.Next++], run) is { } wait)
            {
                // Counted from when the part was due, not from the present: due at 10.0 with a
                // wait of 0.25, the rest is due at 10.25 even if this step came at 10.02.
                run.Time += wait;
                battle.Schedule.Add(run.Time, () => Run(run));
                return;
            }
        // The source must have lived through the whole list. The new run has no SelfParts of its
        // own, so this happens once.
        if (run.SelfParts.Count > 0 && run.Source is { IsAlive: true } source) Start(PartRun.On(source, source, run.SelfParts));
    }

    /// <returns>How long the rest of the list waits.</returns>
    double? Do(Part part, PartRun run)
    {
        switch (part)
        {
            case ProjectilePart shot: return RunProjectile(shot, run);
            case DelayPart delay: return delay.Time;
            case AoEPart area: RunAoE(area, run); break;
            case FlamethrowerPart flame: RunFlamethrower(flame, run); break;
            case ChainPart: RunChain(run); break;
            case BuffPart { Buffer: var buffer }: buffs.Give(buffer, run); break;
            case SpawnPart spawn: RunSpawn(spawn, run); break;
            case DamagePart damage:
                // Targets that are mere places take no damage.
                foreach (var target in run.Targets)
                    if (target.Entity != null) battle.HealthRules.TakeDamage(target.Entity, damage.GetDamage(run.Level), run.Source);
                break;
        }
        return null;
    }

    /// <summary>The rest waits for the slowest shot, and acts where each comes down.</summary>
    double? RunProjectile(ProjectilePart shot, PartRun run)
    {
        // Stays null without targets, and then the list goes on at once.
        double? last = null;
        for (int i = 0; i < run.Targets.Count; i++)
        {
            var target = run.Targets[i];
            var velocity = shot.NoPrediction || target.Entity is not BattlePawn pawn ? default : pawn.Velocity;
            var end = target.Entity?.Position ?? target.To;
            var flight = Flight.Aim(Grid, target.From, end, target.Entity?.PhysicsRadius ?? 0, velocity, shot.Speed);
            // The entity stays the target, but To becomes the point of impact, on which a
            // following area is centred. With flights of 0.5 and 0.8 seconds the rest acts on both
            // after 0.8.
            run.Targets[i] = target with { To = flight.End };
            last = Math.Max(last ?? 0, flight.Seconds);
        }
        return last;
    }

    void RunAoE(AoEPart area, PartRun run)
    {
        var found = new List<PartTarget>();
        foreach (var target in run.Targets)
            foreach (var entity in Enemies(run.Side, area is AroundAoEPart ? target.From : target.To, Grid.PhysicsSize(area.Radius), area.AvailableTargets))
                if (!found.Exists(other => other.Entity == entity))
                    found.Add(new(entity, target.To, entity.Position));
        Replace(run, found);
    }

    /// <summary>The target, and all enemies in the cone towards it.</summary>
    void RunFlamethrower(FlamethrowerPart flame, PartRun run)
    {
        // Only the first target gives the direction; without one the targets stay as they are.
        if (run.Targets is not [var target, ..]) return;
        var direction = Vector2.Normalize(target.To - target.From);
        // The angle is the full width of the cone in degrees, half to each side: 60 gives the
        // cosine of 30, about 0.87, and a larger dot product lies nearer the middle.
        float cosine = MathF.Cos(flame.Angle / 2 * MathF.PI / 180);
        var found = Enemies(run.Side, target.From, Grid.PhysicsSize(flame.Radius), MoveTypeEnum.All)
            .Where(entity => entity != target.Entity && Vector2.Dot(Vector2.Normalize(entity.Position - target.From), direction) >= cosine)
            .Select(entity => new PartTarget(entity, target.From, entity.Position));
        Replace(run, [target, .. found]);
    }

    /// <summary>Leads the attack on to the tower that feeds the one hit, also when it has just killed that one.</summary>
    static void RunChain(PartRun run)
    {
        // Pawns and towers without a parent that can be hit drop out, so at the end of a chain the
        // remaining parts find no target. The next shot starts from the tower just hit.
        var next = new List<PartTarget>();
        foreach (var target in run.Targets)
            if (target.Entity is BattleTower { Parent: { CanBeHit: true } parent } tower && (tower.IsAlive || tower.Destroyer == run.Source))
                next.Add(new(parent, tower.Position, parent.Position));
        Replace(run, next);
    }

    /// <summary>Pawns fall on the free cell nearest to the place.</summary>
    void RunSpawn(SpawnPart spawn, PartRun run)
    {
        foreach (var target in run.Targets)
        {
            var free = Enumerable.Range(0, Grid.Width * Grid.Height).Where(battle.Field.IsFree).Select(Grid.GetPosition);
            // MinBy keeps the first of equally near cells, so the turned side searches backwards
            // to get the mirrored choice.
            var cell = (run.Side.IsTurned ? free.Reverse() : free).MinBy(cell => Vector2.DistanceSquared(Grid.CellToWorld(cell), target.To));
            for (int i = 0; i < spawn.Mobs.Length; i++)
            {
                var stats = battle.Content.Stats(spawn.Mobs[i], run.Level);
                // The pawns share the cell chosen now and appear one by one: with a step of 0.5
                // the third comes 1 second after the first.
                double time = battle.Now + BattleRules.SpellSpawnDelay + i * spawn.Step;
                battle.Schedule.Add(time, () => battle.Production.SpawnPawn(run.Side, stats, cell, null, run.SpellNumber));
            }
        }
    }

    /// <summary>
    /// Enemies of the side that can be hit within the radius, measured from the cell that holds the
    /// centre. The move type sorts out pawns only; towers pass whatever it says.
    /// </summary>
    IEnumerable<BattleEntity> Enemies(Side side, Vector2 center, float radius, MoveTypeEnum moves)
    {
        var cell = Grid.PhysicsWorldToCell(center);
        return side.Other.Entities
            .Where(entity => entity.CanBeHit && (entity is BattleTower || (entity.Stats.MoveType & moves) != 0))
            .Where(entity => entity.IsWithin(cell, radius));
    }

    /// <summary>
    /// Refills the run's own list, so the new targets must come in a separate one, or clearing
    /// would lose them.
    /// </summary>
    static void Replace(PartRun run, List<PartTarget> targets)
    {
        run.Targets.Clear();
        run.Targets.AddRange(targets);
    }
}
