using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Data;
using Halden.Services;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Paths;

public sealed partial class PathFinder
{
    const int sight = 5, roaming = 10;

    /// <summary>To the opponent's nexus. In survival matches units do not come straight on but swerve now and then.</summary>
    public IPath<Vector2> FindPathToMainTower(IMovable pawn)
    {
        if (entityService.GetNexus(Helper.GetOpponentId(gameService, pawn.Parent.PlayerId)) is not { } nexus) return FindRandomPath(pawn);
        var path = FindPath(pawn, nexus);
        return path.IsValid && gameService.GameMode == GameModeEnum.PvE ? Swerve(pawn, path, nexus.Size) : path;
    }

    /// <summary>Into the fog; without fog somewhere near.</summary>
    public IPath<Vector2> FindRandomPath(IMovable pawn)
    {
        var cell = Map.WorldToCell(pawn.Parent.Position);
        if (gameService.IsFogEnabled)
        {
            var edge = FindEdgeOfSight(cell, pawn.SpawnVector);
            MapCell[] hidden = [.. Helper.GetArea(edge, sight, 0).Where(near => IsOpen(near) && !mapController.IsVisible(near))];
            if (hidden.Length > 0) return FindPath(pawn, Map.CellToWorld2D(hidden[Random(0, hidden.Length)]));
        }
        var goal = new MapCell(cell.X + Random(-roaming, roaming), cell.Y + Random(-roaming, roaming));
        return IsOpen(goal) ? FindPath(pawn, Map.CellToWorld2D(goal)) : new Path<Vector2>();
    }

    /// <summary>Walks in random steps away from the unit's nexus to the first hidden cell; in 4 of 103 cases in any direction.</summary>
    MapCell FindEdgeOfSight(MapCell cell, Vector2 away)
    {
        if (Random(0, 103) is < 4 and var way) away = new(way is 1 or 2 ? 1 : -1, way < 2 ? 1 : -1);
        int right = away.X > 0 ? 1 : -1, up = away.Y > 0 ? 1 : -1;
        while (mapController.IsValidPosition(cell) && mapController.IsVisible(cell))
            cell = RandomService.Value > .5f ? new(cell.X + right, cell.Y) : new(cell.X, cell.Y + up);
        return cell;
    }

    /// <summary>Breaks a way into legs, each of which ends somewhat beside it.</summary>
    IPath<Vector2> Swerve(IMovable pawn, IPath<Vector2> path, int goalSize)
    {
        int length = path.Points.Length, leg = settings.breakTiles;
        var legs = new List<IPath<Vector2>>();
        var start = pawn.Parent.Position;
        for (int i = 0; i < (length - Math.Max(leg, goalSize)) / leg; i++)
        {
            int index = Math.Min(leg * (i + 1) - 1, length - goalSize - 1);
            var turn = path.Points[index];
            var way = turn - path.Points[Math.Max(0, leg * i - 1)];
            if (FindLeg(pawn, start, turn, way) is not { } found)
            {
                string where = $"Index {i}, Point {start} (index {index})";
                EngineConsole.LogError($"Failed to break path to nexus for pawn {pawn.Parent} ({pawn.Parent.Position}): {where}");
                return path;
            }
            legs.Add(found);
            start = found.Points[^1];
        }
        var last = FindPath(pawn, start, path.Points[^1]);
        if (!last.IsValid)
        {
            EngineConsole.LogError($"Failed to break path to nexus for pawn {pawn.Parent} ({pawn.Parent.Position})");
            return path;
        }
        legs.Add(last);
        return new Path<Vector2>(legs.SelectMany(part => part.Points), true, legs.Sum(part => part.Weight));
    }

    /// <summary>Ends the leg beside the turn, at a random distance, or nearer where the ground is not free.</summary>
    IPath<Vector2>? FindLeg(IMovable pawn, Vector2 start, Vector2 turn, Vector2 way)
    {
        int side = RandomService.Value > .5f ? 1 : -1;
        for (int far = Random(settings.maxDiff.x, settings.maxDiff.y); far >= 0; far--)
        {
            var end = turn + GetAside(way, side) * far * Map.Grid.CellSize;
            if (IsFree(Map.WorldToCell(end)) && FindPath(pawn, start, end) is { IsValid: true } path) return path;
        }
        return null;
    }

    /// <summary>The direction in which to leave a way: across one along the grid, else along one component of the slanting way.</summary>
    static Vector2 GetAside(Vector2 way, int side)
    {
        if (way.X == 0 != (way.Y == 0)) return way.X == 0 ? new(side, 0) : new(0, side);
        var slant = way == default ? default : Vector2.Normalize(way);
        return RandomService.Value > .5f ? new(slant.X, 0) : new(0, slant.Y);
    }

    bool IsOpen(MapCell cell) => mapController.IsValidPosition(cell) && !mapController.IsObstacle(cell);
    bool IsFree(MapCell cell) => IsOpen(cell) && !mapController.HasEntity(cell);
    static int Random(int minInclusive, int maxExclusive) => RandomService.Range(minInclusive, maxExclusive, usePool: false);
}
