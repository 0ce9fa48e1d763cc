using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;

namespace Server.Combat.Bot;

/// <summary>What awaits the pawns of a new spawner on their way to the other nexus.</summary>
/// <param name="Length">In map cells.</param>
/// <param name="Guards">Enemy towers that shoot at the way.</param>
/// <param name="Company">Own spawners that send their pawns along it; one that shares half of the way counts half.</param>
readonly record struct March(int Length, int Guards, double Company)
{
    public static March From(Situation now, MapCell cell)
    {
        MapCell[] way = [.. now.Paths.From(cell)];
        var points = Array.ConvertAll(way, now.Battle.Field.Grid.CellToWorld);
        int guards = now.Enemy.Towers.Count(tower => IsGuard(tower, points));
        double shared = now.SpawnerWays.Sum(other => way.Count(other.Contains));
        return new(way.Length, guards, shared / Math.Max(1, way.Length));
    }

    static bool IsGuard(BattleTower tower, Vector2[] way) =>
        tower.Stats is { IsNexus: false, Attack: { } attack }
        && attack.AvailableTargets.HasFlag(TargetTypeEnum.Pawn)
        && way.Any(point => Vector2.Distance(point, tower.Position) <= Situation.Reach(tower.Stats));
}
