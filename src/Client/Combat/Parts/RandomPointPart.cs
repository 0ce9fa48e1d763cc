using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Match;
using Halden.Match.Handlers;
using Halden.Services;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Parts;

/// <summary>Aims at a point of a ring around each target. Server and client draw the same one.</summary>
public sealed class RandomPointPart : Part
{
    const float patience = 5;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly NetworkEventsStorage networkEventsStorage = null!;
    [ZInject] readonly RandomService randomService = null!;

    /// <summary>In physics cells.</summary>
    [DataName("radius")] public float Radius { get; init; } = 2;
    [DataName("blind_radius")] public float BlindRadius { get; init; } = 1;
    [DataName("use_building_cells")] public bool UseBuildingCells { get; init; }
    [DataName("ignore_obstacles")] public bool IgnoreObstacles { get; init; } = true;
    /// <summary>Aims where the server let a unit appear.</summary>
    [DataName("is_spawn")] public bool IsSpawn { get; init; }

    public override async LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        var source = result.Source;
        Vector2? spawn = null;
        if (IsSpawn)
        {
            if (!await WaitForSpawn(source, token)) return result.Derive(isSuccess: false);
            spawn = Map.PhysicsCellToWorld2D(networkEventsStorage.PopSpawnPhysicCell(source.EntityId));
        }
        var chosen = result.DeriveWithoutTargets();
        foreach (var target in result.GetTargets())
        {
            var point = spawn ?? GetPoint(source, GetTargetCell(source, target.Entity));
            chosen.AddTarget(target.Entity, source.GetLastPosition(), point);
        }
        chosen.IsTargetPosCalculated = true;
        return chosen;
    }

    /// <returns>False when no unit comes.</returns>
    async Task<bool> WaitForSpawn(IEntity source, CancellationToken token)
    {
        double end = clock.Scaled + patience;
        await Wait.Until(() => networkEventsStorage.IsWasSpawned(source.EntityId) || !source.IsValid || clock.Scaled >= end, token);
        return networkEventsStorage.IsWasSpawned(source.EntityId);
    }

    /// <summary>The cell of the target that is nearest to the source.</summary>
    public static PhysicsCell GetTargetCell(IEntity source, IEntity target) =>
        MathUtils.GetNearest(Map.PhysicsWorldToCell(source.GetLastPosition()), Map.PhysicsWorldToCell(target.GetLastPosition()), target.PhysicsRadius);

    /// <summary>The next point of the source's sequence; its own place when no cell of the ring is free.</summary>
    public Vector2 GetPoint(IEntity source, PhysicsCell around)
    {
        float reach = Math.Min(Radius, Map.Grid.PhysicsWidth + Map.Grid.PhysicsHeight);
        Vector2[] points = [.. MathUtils.OverlapCells(around, reach, BlindRadius).Select(Map.PhysicsCellToWorld2D).Where(IsFree)];
        if (points.Length == 0)
        {
            EngineConsole.Log($"[{source}] Failed to get a point ({around})");
            return source.GetLastPosition();
        }
        // A player's spells share one sequence.
        var seed = source is Spell ? entityService.GetNexus(source.PlayerId) ?? source : source;
        int index = randomService.GetValue(seed.EntityId, points.Length);
        // The other player sees the field, and so the points, from the other end.
        var point = points[source.PlayerId == gameService.PlayerId ? index : ^(index + 1)];
        return UseBuildingCells ? Map.CellToWorld2D(Map.WorldToCell(point)) : point;
    }

    bool IsFree(Vector2 point)
    {
        var cell = Map.WorldToCell(point);
        return mapController.IsValidPosition(cell) && (IgnoreObstacles || mapController.GetObstacle(cell) is null or { IsEntity: true });
    }
}
