using System.Numerics;
using Halden.Combat.Maps;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>Leads units: along the way to the other castle, to a tower beside it, or straight through the air.</summary>
sealed class Walkers(Battle battle)
{
    MapGrid Grid => battle.Field.Grid;

    public void Walk(BattlePawn unit)
    {
        if (!battle.IsDue(unit.StandsUntil)) return;
        if (Steer(unit) is { } route && (!ReferenceEquals(route, unit.Route) || route.SpeedFactor != unit.SpeedFactor || IsOld(route))) Take(unit, route);
        if (unit.Route != null) Advance(unit, unit.Route);
    }

    /// <summary>On the middle of its cell, so that client and server agree on what is in reach from there.</summary>
    public void Stop(BattlePawn unit)
    {
        if (unit.Route == null) return;
        unit.Route = null;
        unit.MoveTo(Grid.CellToWorld(unit.PhysicPosition));
        battle.Tell(view => view.Enqueue(News.Route, new OnEntitySetRouteCommand { entityId = unit.EntityId, route = [view.Index(unit.PhysicPosition)] }));
    }

    /// <summary>At the rim of a buff that changes speeds clients may see another unit in it, and that one drifts away until they hear of it again.</summary>
    bool IsOld(Route route) => battle.IsDue(route.Told + BattleRules.Remind);

    /// <summary>The present way while it is good, else a new one.</summary>
    Route Steer(BattlePawn unit)
    {
        if (unit.Kind.Flies) return Fly(unit, unit.Target ?? unit.Owner!.Other.Nexus);
        if (unit.Target is BattleTower { Kind.IsNexus: false } tower)
        {
            if (Approach(unit, tower) is { } detour) return detour;
            unit.Target = null;
            unit.NextLook = battle.Now + BattleRules.LookAway;
        }
        return Follow(unit);
    }

    Route Fly(BattlePawn unit, BattleEntity goal)
    {
        var cell = Grid.WorldToCell(goal.Position);
        if (unit.Route is { } route && route.Goal == goal && (route.GoalCell == cell || battle.Now < route.Made + BattleRules.Look)) return route;
        return new([unit.PhysicPosition, goal.PhysicPosition], goal) { GoalCell = cell, Made = battle.Now };
    }

    /// <summary>The shortest way to a cell beside a tower that is near.</summary>
    Route? Approach(BattlePawn unit, BattleTower tower)
    {
        if (unit.Route is { } route && route.Goal == tower && (route.Version == battle.Field.Version || route.Rest.All(cell => battle.Field.IsFree(CellOf(cell)))))
        {
            route.Version = battle.Field.Version;
            return route;
        }
        var start = unit.Cell;
        var from = new Dictionary<MapCell, MapCell> { [start] = start };
        var open = new Queue<MapCell>([start]);
        while (open.TryDequeue(out var cell))
            foreach (var next in Around(cell, unit.Owner!.IsTurned ? -1 : 1))
            {
                if (battle.Field.TowerAt(next) == tower) return Build(unit, Trace(from, cell), tower);
                if (battle.Field.IsFree(next) && IsNear(unit, next) && from.TryAdd(next, cell)) open.Enqueue(next);
            }
        return null;
    }

    static IEnumerable<MapCell> Around(MapCell cell, int turn) =>
        [new(cell.X, cell.Y + turn), new(cell.X + turn, cell.Y), new(cell.X, cell.Y - turn), new(cell.X - turn, cell.Y)];

    bool IsNear(BattlePawn unit, MapCell cell)
    {
        var way = Vector2.Abs(Grid.CellToWorld(cell) - unit.Position);
        return way.X < BattleRules.Detour && way.Y < BattleRules.Detour;
    }

    static IEnumerable<MapCell> Trace(Dictionary<MapCell, MapCell> from, MapCell end)
    {
        var path = new List<MapCell>();
        for (; from[end] != end; end = from[end]) path.Add(end);
        return Enumerable.Reverse(path);
    }

    /// <summary>The way to the castle. When towers came or went it is compared with what they leave.</summary>
    Route Follow(BattlePawn unit)
    {
        var way = unit.Owner!.Ways;
        if (unit.Route is { Goal: null } route && (route.Version == battle.Field.Version || IsStillBest(unit, route, way)))
        {
            route.Version = battle.Field.Version;
            return route;
        }
        return Build(unit, way.From(unit.Cell), null);
    }

    bool IsStillBest(BattlePawn unit, Route route, Ways way)
    {
        if (route.Next >= route.Cells.Length) return true;
        var next = CellOf(route.Cells[route.Next]);
        return (unit.Cell == next || way.After(unit.Cell) == next) && way.From(next).Select(cell => Lane(unit, cell)).SequenceEqual(route.Rest.Skip(1));
    }

    Route Build(BattlePawn unit, IEnumerable<MapCell> cells, BattleEntity? goal) =>
        new([unit.PhysicPosition, .. cells.Select(cell => Lane(unit, cell))], goal) { Version = battle.Field.Version };

    PhysicsCell Lane(BattlePawn unit, MapCell cell) => Grid.GlobalToPhysics(cell) is var middle ? new(middle.X + unit.Lane, middle.Y + unit.Lane) : default;
    MapCell CellOf(PhysicsCell cell) => Grid.WorldToCell(Grid.CellToWorld(cell));

    /// <summary>
    /// The client puts the unit on the middle of the first cell, so it starts there here too. It also hears its way again when
    /// its speed changes: the client may have changed it a little sooner or later.
    /// </summary>
    void Take(BattlePawn unit, Route route)
    {
        unit.Route = route = route with { Cells = [unit.PhysicPosition, .. route.Rest], Next = 1, SpeedFactor = unit.SpeedFactor, Told = battle.Now };
        unit.MoveTo(Grid.CellToWorld(route.Cells[0]));
        battle.Tell(view => view.Enqueue(News.Route, new OnEntitySetRouteCommand { entityId = unit.EntityId, route = [.. route.Cells.Select(view.Index)] }));
    }

    void Advance(BattlePawn unit, Route route)
    {
        var pace = Grid.PhysicsSizeToEngine(unit.Kind.Attack!.BaseSpeed * unit.SpeedFactor / 60);
        var left = pace * (float)BattleRules.Step;
        while (left > 0 && route.Next < route.Cells.Length)
        {
            var goal = Grid.CellToWorld(route.Cells[route.Next]);
            var way = goal - unit.Position;
            var length = way.Length();
            if (length > 0) unit.Velocity = way / length * pace;
            if (length > left) unit.MoveTo(unit.Position + way / length * left);
            else
            {
                unit.MoveTo(goal);
                route.Next++;
            }
            left -= length;
        }
    }
}
