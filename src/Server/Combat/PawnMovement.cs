using System.Numerics;
using Halden.Combat.Maps;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>Leads pawns: along the way to their goal, to a tower beside it, or straight through the air.</summary>
sealed class PawnMovement(Battle battle)
{
    MapGrid Grid => battle.Field.Grid;

    public void Walk(BattlePawn pawn)
    {
        if (!battle.IsDue(pawn.StandsUntil)) return;
        if (Steer(pawn) is not { } route)
        {
            Stop(pawn);
            return;
        }
        if (!ReferenceEquals(route, pawn.Route) || route.SpeedFactor != pawn.SpeedFactor || IsOld(route)) SetRoute(pawn, route);
        if (pawn.Route != null) Advance(pawn, pawn.Route);
    }

    /// <summary>On the middle of its cell, so that client and server agree on what is in reach from there.</summary>
    public void Stop(BattlePawn pawn)
    {
        if (pawn.Route == null) return;
        pawn.Route = null;
        pawn.MoveTo(Grid.CellToWorld(pawn.PhysicPosition));
        BroadcastRoute(pawn, [pawn.PhysicPosition]);
    }

    void BroadcastRoute(BattlePawn pawn, PhysicsCell[] cells) =>
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Route, new OnEntitySetRouteCommand
        {
            entityId = pawn.EntityId,
            route = [.. cells.Select(feed.Index)]
        }));

    /// <summary>
    /// Whether a route must be sent again. At the rim of a speed buff a client may disagree on which pawns are in it,
    /// and these drift until it gets their routes.
    /// </summary>
    bool IsOld(Route route) => battle.IsDue(route.SentAt + BattleRules.RouteResendInterval);

    /// <summary>The present way while it is good, else a new one; none for a pawn without a goal.</summary>
    Route? Steer(BattlePawn pawn)
    {
        if (pawn.Stats.Flies) return (pawn.Target ?? battle.Mode.GoalOf(pawn)) is { } goal ? Fly(pawn, goal) : null;
        if (pawn.Target is BattleTower { Stats.IsNexus: false } tower)
        {
            if (Approach(pawn, tower) is { } detour) return detour;
            pawn.Target = null;
            pawn.LooksAheadFrom = battle.Now + BattleRules.LookAheadPause;
        }
        return Follow(pawn);
    }

    Route Fly(BattlePawn pawn, BattleEntity goal)
    {
        var cell = Grid.WorldToCell(goal.Position);
        bool IsFresh(Route route) => route.GoalCell == cell || battle.Now < route.MadeAt + BattleRules.TargetSearchInterval;

        if (pawn.Route is { } route && route.Goal == goal && IsFresh(route)) return route;
        return new([pawn.PhysicPosition, goal.PhysicPosition], goal) { GoalCell = cell, MadeAt = battle.Now };
    }

    /// <summary>The shortest way to a cell beside a tower that is near.</summary>
    Route? Approach(BattlePawn pawn, BattleTower tower)
    {
        bool IsClear(Route route) =>
            route.Version == battle.Field.Version || route.Rest.All(cell => battle.Field.IsFree(CellOf(cell)));

        if (pawn.Route is { } route && route.Goal == tower && IsClear(route))
        {
            route.Version = battle.Field.Version;
            return route;
        }
        var start = pawn.Cell;
        var from = new Dictionary<MapCell, MapCell> { [start] = start };
        var open = new Queue<MapCell>([start]);
        while (open.TryDequeue(out var cell))
            foreach (var next in Around(cell, pawn.Owner!.IsTurned ? -1 : 1))
            {
                if (battle.Field.TowerAt(next) == tower)
                {
                    var way = Trace(from, cell).SkipLast(1).Select(passed => Lane(pawn, passed));
                    return new([pawn.PhysicPosition, .. way, Grid.GlobalToPhysics(cell)], tower) { Version = battle.Field.Version };
                }
                if (battle.Field.IsFree(next) && IsNear(pawn, next) && from.TryAdd(next, cell)) open.Enqueue(next);
            }
        return null;
    }

    static IEnumerable<MapCell> Around(MapCell cell, int turn) =>
        [new(cell.X, cell.Y + turn), new(cell.X + turn, cell.Y), new(cell.X, cell.Y - turn), new(cell.X - turn, cell.Y)];

    bool IsNear(BattlePawn pawn, MapCell cell)
    {
        var way = Vector2.Abs(Grid.CellToWorld(cell) - pawn.Position);
        return way.X < BattleRules.Detour && way.Y < BattleRules.Detour;
    }

    static IEnumerable<MapCell> Trace(Dictionary<MapCell, MapCell> from, MapCell end)
    {
        var path = new List<MapCell>();
        for (; from[end] != end; end = from[end]) path.Add(end);
        return Enumerable.Reverse(path);
    }

    /// <summary>The way that the battle's mode gives. When the paths have been found anew it is compared with them.</summary>
    Route? Follow(BattlePawn pawn)
    {
        var paths = battle.Mode.PathsOf(pawn);
        paths.Renew();
        if (!paths.HasGoal) return null;
        if (pawn.Route is { Goal: null } route && (route.Version == paths.Version || IsStillBest(pawn, route, paths)))
        {
            route.Version = paths.Version;
            return route;
        }
        return Build(pawn, paths.From(pawn.Cell), null, paths.Version);
    }

    bool IsStillBest(BattlePawn pawn, Route route, PawnPaths paths)
    {
        if (route.Next >= route.Cells.Length) return paths.After(pawn.Cell) == null;
        var next = CellOf(route.Cells[route.Next]);
        bool leadsToNext = pawn.Cell == next || paths.After(pawn.Cell) == next;
        return leadsToNext && paths.From(next).Select(cell => Lane(pawn, cell)).SequenceEqual(route.Rest.Skip(1));
    }

    Route Build(BattlePawn pawn, IEnumerable<MapCell> cells, BattleEntity? goal, int version) =>
        new([pawn.PhysicPosition, .. cells.Select(cell => Lane(pawn, cell))], goal) { Version = version };

    PhysicsCell Lane(BattlePawn pawn, MapCell cell)
    {
        var middle = Grid.GlobalToPhysics(cell);
        return new(middle.X + pawn.Lane, middle.Y + pawn.Lane);
    }

    MapCell CellOf(PhysicsCell cell) => Grid.WorldToCell(Grid.CellToWorld(cell));

    /// <summary>
    /// The client puts the pawn on the middle of the first cell, so it starts there here too. It also hears its way again when
    /// its speed changes: the client may have changed it a little sooner or later.
    /// </summary>
    void SetRoute(BattlePawn pawn, Route route)
    {
        route = route with { Cells = [pawn.PhysicPosition, .. route.Rest], Next = 1, SpeedFactor = pawn.SpeedFactor, SentAt = battle.Now };
        pawn.Route = route;
        pawn.MoveTo(Grid.CellToWorld(route.Cells[0]));
        BroadcastRoute(pawn, route.Cells);
    }

    void Advance(BattlePawn pawn, Route route)
    {
        float pace = Grid.PhysicsSizeToEngine(pawn.Stats.Attack!.BaseSpeed * pawn.SpeedFactor / 60);
        float left = pace * (float)BattleRules.Step;
        while (left > 0 && route.Next < route.Cells.Length)
        {
            var goal = Grid.CellToWorld(route.Cells[route.Next]);
            var way = goal - pawn.Position;
            float length = way.Length();
            if (length > 0) pawn.Velocity = way / length * pace;
            if (length > left) pawn.MoveTo(pawn.Position + way / length * left);
            else
            {
                pawn.MoveTo(goal);
                route.Next++;
            }
            left -= length;
        }
    }
}
