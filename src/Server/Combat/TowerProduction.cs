using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>What towers do beside fighting: send units, pulse, give mana.</summary>
sealed class TowerProduction(Battle battle)
{
    int sent;

    public void Activate(BattleTower tower, double from)
    {
        tower.IsActive = true;
        tower.ActiveFrom = from;
        tower.NextSpawn = from + (tower.Kind.Spawner?.StartDelay ?? 0);
        tower.NextMana = from + (tower.Kind.Source?.CooldownPvp ?? 0);
        if (!tower.IsCutOff && tower.Owner != null) battle.Field.Open(tower);
        if (tower.Kind.Pulse != null) Pulse(tower, tower.Kind.Pulse, from);
    }

    public void Spawn(BattleTower tower)
    {
        if (tower.Kind.Spawner is not { } spawner || !battle.IsDue(tower.NextSpawn) || tower.Owner!.Units.Count >= BattleRules.UnitCap) return;
        Send(tower.Owner, battle.Content.Kind(spawner.PawnId, tower.Kind.Level), Door(tower), tower);
        tower.NextSpawn = Math.Max(tower.NextSpawn, battle.Now - BattleRules.Step) + spawner.DelayAfter(++tower.Spawned);
    }

    /// <summary>A unit appears and soon wakes. One too many is lost.</summary>
    /// <param name="sender">None for a spell, which has its number instead.</param>
    public void Send(Side side, EntityStats kind, MapCell cell, BattleTower? sender, uint spellNumber = 0)
    {
        if (side.Units.Count >= BattleRules.UnitCap) return;
        var lane = sent++ % 3 - 1;
        var unit = new BattlePawn(battle.NextEntityId(), kind, side, battle.Field.Grid.CellToWorld(cell), side.IsTurned ? -lane : lane, battle.Field.Grid);
        side.Units.Add(unit);
        battle.Tell(view => view.Enqueue(News.Created, new OnEntityCreatedCommand
        {
            entityId = unit.EntityId,
            sourceId = new(kind.Id),
            playerId = side.Player,
            level = kind.Level,
            entityType = "pawn",
            parentId = sender?.EntityId ?? view.SpellId(spellNumber),
            position = view.Index(unit.PhysicPosition),
            payload = new() { activationDelay = (float)BattleRules.Wake }
        }));
        battle.Agenda.Add(battle.Now + BattleRules.Wake, () => unit.IsActive = true);
    }

    /// <summary>In the very moment in which clients do it: a step later a unit has left the circle, or the tower is gone.</summary>
    void Pulse(BattleTower tower, TimeTriggerModule pulse, double due)
    {
        if (!tower.IsAlive) return;
        if (battle.IsDue(tower.FrozenUntil))
        {
            battle.Effects.Run(PartRun.On(tower, tower, pulse.Parts) with { Time = due });
            due += pulse.FireRate;
        }
        battle.Agenda.Add(Math.Max(due, tower.FrozenUntil), () => Pulse(tower, pulse, due));
    }

    /// <summary>The player hears of his mana once a step, with the sources that gave.</summary>
    public void GiveMana(Side side)
    {
        var sources = new List<ManaChangeSource>();
        var amount = 0;
        foreach (var tower in battle.ManaSources(side))
        {
            if (!tower.IsActive || tower.Kind.Source is not { } source || source.MaxAmount >= 0 && tower.ManaGiven >= source.MaxAmount) continue;
            if (side.Mana >= battle.MaxMana) tower.NextMana += BattleRules.Step;
            if (!battle.IsDue(tower.NextMana)) continue;
            tower.NextMana += source.CooldownPvp;
            var given = source.Amount + (tower.Kind.IsNexus ? Extra(side, source.Amount) : 0);
            tower.ManaGiven += given;
            amount += given;
            sources.Add(new() { entityId = tower.EntityId, delta = given });
        }
        if (sources.Count == 0) return;
        side.Mana = Math.Min(battle.MaxMana, side.Mana + amount);
        battle.Tell(view => { if (view.Side == side) view.Enqueue(News.Mana, new OnChangeManaCommand { manaCount = side.Mana, sourceList = [.. sources] }); });
    }

    /// <summary>Double at the end, and help for whose castle has lost more.</summary>
    int Extra(Side side, int amount) =>
        (battle.TimeLeft <= BattleRules.DoubleMana ? amount : 0) + Math.Max(0, side.Nexus.Flags - side.Other.Nexus.Flags);

    /// <summary>The free cell beside the tower: path before lawn, then the one nearer to the own end.</summary>
    MapCell Door(BattleTower tower)
    {
        var (x, y) = (tower.Anchor.X, tower.Anchor.Y);
        var size = tower.Kind.Size;
        MapCell[] beside = [.. Enumerable.Range(0, size).SelectMany(i => new MapCell[] { new(x + i, y - 1), new(x - 1, y + i), new(x + size, y + i), new(x + i, y + size) }).Where(battle.Field.Grid.Contains)];
        return beside.MinBy(cell => (!battle.Field.IsFree(cell), !battle.Field.IsPath(cell), tower.Owner!.IsTurned ? -battle.Field.Grid.GetIndex(cell) : battle.Field.Grid.GetIndex(cell)));
    }
}
