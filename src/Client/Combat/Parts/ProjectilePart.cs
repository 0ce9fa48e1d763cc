using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Projectiles;
using Halden.Match;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Shots that fly to the targets; the parts behind it wait for them and act where they come down.</summary>
public sealed class ProjectilePart : Part
{
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly ProjectilePool projectilePool = null!;

    [DataName("blueprint")] public string BlueprintId { get; init; } = "";
    /// <summary>Of shots of others than the local player.</summary>
    [DataName("enemy_blueprint")] public string EnemyBlueprintId { get; init; } = "";
    /// <summary>In physics cells a minute.</summary>
    [DataName("speed")] public int Speed { get; init; } = 1;
    [DataName("scale")] public Vector3 Scale { get; init; } = Vector3.One;
    /// <summary>Aims at where the target is, not at where it will be.</summary>
    [DataName("no_prediction")] public bool NoPrediction { get; init; }
    [DataName("parabolic")] public bool Parabolic { get; init; }
    /// <summary>Aims at the ground.</summary>
    [DataName("ignore_height")] public bool IgnoreHeight { get; init; }
    /// <summary>Seconds that a shot is seen after it has come down.</summary>
    [DataName("hit_lifetime")] public float HitLifeTime { get; init; }
    [DataName("hit_disable_emission")] public bool HitDisableEmission { get; init; }

    public override async ValueTask<bool> CreatePart(AttackPartResult result, CancellationToken token)
    {
        float longest = 0;
        foreach (var target in result.Targets)
            if (target.Entity.IsValid) longest = Math.Max(longest, Fire(result, target));
        if (longest > 0) await Wait.Seconds(longest, Timing.Scaled, token);
        return true;
    }

    /// <returns>How long it flies.</returns>
    float Fire(AttackPartResult result, Target target)
    {
        var from = target.SourcePosition2D;
        float radius = result.IsTargetPosCalculated ? 0 : target.Entity.PhysicsRadius;
        var velocity = NoPrediction ? default : target.Entity.GetModuleComponent<IMovable>()?.GetVelocity() ?? default;
        var flight = Flight.Aim(Map.Grid, from, target.TargetPosition2D, radius, velocity, Speed);
        target.TargetPosition2D = flight.End;
        projectilePool.Fire(EnemyBlueprintId != "" && result.PlayerId != gameService.PlayerId ? EnemyBlueprintId : BlueprintId, new()
        {
            Start = new Vector3(from.X, 0, from.Y) + result.MuzzleDelta,
            End = new(flight.End.X, IgnoreHeight ? 0 : target.Entity.Height, flight.End.Y),
            Scale = Scale,
            Seconds = flight.Seconds,
            IsParabolic = Parabolic,
            RestSeconds = HitLifeTime,
            RestsQuietly = HitDisableEmission,
        });
        return flight.Seconds;
    }
}
