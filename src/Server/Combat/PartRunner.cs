using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Combat.Projectiles;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>Carries out part lists, each part on what the ones before it aimed at.</summary>
sealed class PartRunner(Battle battle, Buffs buffs)
{
    MapGrid Grid => battle.Field.Grid;

    /// <summary>From the next step on.</summary>
    public void Start(PartRun deed) => battle.Agenda.Add(deed.Time = battle.Now, () => Run(deed));

    public void Run(PartRun deed)
    {
        while (deed.Next < deed.Parts.Count)
            if (Do(deed.Parts[deed.Next++], deed) is { } wait)
            {
                battle.Agenda.Add(deed.Time += wait, () => Run(deed));
                return;
            }
        if (deed.SelfParts.Count > 0 && deed.Source is { IsAlive: true } source) Start(PartRun.On(source, source, deed.SelfParts));
    }

    /// <returns>How long the rest of the list waits.</returns>
    double? Do(Part part, PartRun deed)
    {
        switch (part)
        {
            case ProjectilePart shot: return Fly(shot, deed);
            case DelayPart delay: return delay.Time;
            case AoEPart area: Spread(area, deed); break;
            case FlamethrowerPart flame: Burn(flame, deed); break;
            case ChainPart: Leap(deed); break;
            case BuffPart { Buffer: var buffer }: buffs.Give(buffer, deed); break;
            case SpawnPart spawn: Send(spawn, deed); break;
            case DamagePart damage:
                foreach (var aim in deed.Aims)
                    if (aim.Piece != null) battle.Life.Hurt(aim.Piece, damage.GetDamage(deed.Level), deed.Source);
                break;
        }
        return null;
    }

    /// <summary>The rest waits for the slowest shot, and acts where each comes down.</summary>
    double? Fly(ProjectilePart shot, PartRun deed)
    {
        double? last = null;
        for (var i = 0; i < deed.Aims.Count; i++)
        {
            var aim = deed.Aims[i];
            var velocity = shot.NoPrediction || aim.Piece is not BattlePawn unit ? default : unit.Velocity;
            var flight = Flight.Aim(Grid, aim.From, aim.Piece?.Position ?? aim.To, aim.Piece?.PhysicsRadius ?? 0, velocity, shot.Speed);
            deed.Aims[i] = aim with { To = flight.End };
            last = Math.Max(last ?? 0, flight.Seconds);
        }
        return last;
    }

    void Spread(AoEPart area, PartRun deed)
    {
        var found = new List<Aim>();
        foreach (var aim in deed.Aims)
            foreach (var piece in Enemies(deed.Side, area is AroundAoEPart ? aim.From : aim.To, Grid.PhysicsSize(area.Radius), area.AvailableTargets))
                if (!found.Exists(other => other.Piece == piece))
                    found.Add(new(piece, aim.To, piece.Position));
        Replace(deed, found);
    }

    /// <summary>The target, and all enemies in the cone towards it.</summary>
    void Burn(FlamethrowerPart flame, PartRun deed)
    {
        if (deed.Aims is not [var aim, ..]) return;
        var direction = Vector2.Normalize(aim.To - aim.From);
        var cosine = MathF.Cos(flame.Angle / 2 * MathF.PI / 180);
        var found = Enemies(deed.Side, aim.From, Grid.PhysicsSize(flame.Radius), MoveTypeEnum.All)
            .Where(piece => piece != aim.Piece && Vector2.Dot(Vector2.Normalize(piece.Position - aim.From), direction) >= cosine)
            .Select(piece => new Aim(piece, aim.From, piece.Position));
        Replace(deed, [aim, .. found]);
    }

    /// <summary>On to the tower that feeds the one hit, also when this attack has just killed it.</summary>
    static void Leap(PartRun deed)
    {
        var next = new List<Aim>();
        foreach (var aim in deed.Aims)
            if (aim.Piece is BattleTower { Feeder: { CanBeHit: true } feeder } tower && (tower.IsAlive || tower.Destroyer == deed.Source))
                next.Add(new(feeder, tower.Position, feeder.Position));
        Replace(deed, next);
    }

    /// <summary>Units fall on the free cell nearest to the place.</summary>
    void Send(SpawnPart spawn, PartRun deed)
    {
        foreach (var aim in deed.Aims)
        {
            var free = Enumerable.Range(0, Grid.Width * Grid.Height).Where(battle.Field.IsFree).Select(Grid.GetPosition);
            var cell = (deed.Side.IsTurned ? free.Reverse() : free).MinBy(cell => Vector2.DistanceSquared(Grid.CellToWorld(cell), aim.To));
            for (var i = 0; i < spawn.Mobs.Length; i++)
            {
                var unit = spawn.Mobs[i];
                battle.Agenda.Add(battle.Now + BattleRules.Drop + i * spawn.Step, () => battle.Works.Send(deed.Side, battle.Content.Kind(unit, deed.Level), cell, null, deed.SpellNumber));
            }
        }
    }

    IEnumerable<BattleEntity> Enemies(Side side, Vector2 center, float radius, MoveTypeEnum moves)
    {
        var cell = Grid.PhysicsWorldToCell(center);
        return side.Other.Pieces.Where(piece => piece.CanBeHit && (piece is BattleTower || (piece.Kind.MoveType & moves) != 0) && piece.IsWithin(cell, radius));
    }

    static void Replace(PartRun deed, List<Aim> aims)
    {
        deed.Aims.Clear();
        deed.Aims.AddRange(aims);
    }
}
