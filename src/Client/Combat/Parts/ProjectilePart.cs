using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Projectiles;
using Halden.Combat.Registry;
using Halden.Match;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Shots that fly to the targets; the parts behind it wait for them and act where they come down.</summary>
public sealed class ProjectilePart : Part
{
    const float arc = .5f;

    [ZInject] readonly EntityService entityService = null!;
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

    public override async LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        float longest = 0;
        foreach (var target in result.GetTargets())
            if (target.Entity.IsValid) longest = Math.Max(longest, Fire(result, target));
        await Wait.Lightly(longest, token);
        return result;
    }

    /// <summary>On the ground, in a second.</summary>
    public float GetSpeed() => Map.PhysicsSizeToEngine(Speed / 60f);

    /// <param name="muzzle">From the source's point on the ground to where the shot begins.</param>
    /// <param name="speed">Brings the shot there in the time that the way to the target's nearest cell takes.</param>
    public Vector3 GetEndPosition(AttackPartResult.Target target, Vector3 muzzle, bool endPosWasCalculated, out float speed)
    {
        float radius = endPosWasCalculated ? 0 : target.Entity.PhysicsRadius;
        var velocity = NoPrediction ? default : target.Entity.GetModuleComponent<IMovable>()?.GetVelocity() ?? default;
        var flight = Flight.Aim(Map.Grid, target.SourcePosition2D, target.TargetPosition2D, radius, velocity, Speed, new(muzzle.X, muzzle.Z));
        var end = new Vector3(flight.End.X, IgnoreHeight ? 0 : target.Entity.Height, flight.End.Y);
        speed = Vector3.Distance(GetStart(target, muzzle), end) / flight.Seconds;
        return end;
    }

    /// <summary>Rises and comes down at the height of its start.</summary>
    public static Vector3 ParabolicFunc(Vector3 begin, Vector3 end, float progress) =>
        Vector3.Lerp(begin, end, progress) with { Y = begin.Y + arc - 4 * arc * (progress - .5f) * (progress - .5f) };

    /// <summary>Gives shots that have come down back to the pool, after they were seen for their time.</summary>
    public Task DestroyProjectiles(IEnumerable<ProjectileBehaviour> projectiles, CancellationToken token) =>
        Task.WhenAll(projectiles.Select(shot => DestroyProjectile(shot, token).AsTask()));

    /// <returns>How long it flies.</returns>
    float Fire(AttackPartResult result, AttackPartResult.Target target)
    {
        var end = GetEndPosition(target, result.MuzzleDelta, result.IsTargetPosCalculated, out float speed);
        target.TargetPosition2D = new(end.X, end.Z);
        var options = new ProjectileOptions
        {
            BlueprintId = EnemyBlueprintId != "" && result.PlayerId != gameService.PlayerId ? EnemyBlueprintId : BlueprintId,
            StartPosition = GetStart(target, result.MuzzleDelta),
            EndPosition = end,
            Scale = Scale,
            Speed = speed,
            Function = Parabolic ? ParabolicFunc : Vector3.Lerp,
        };
        if (projectilePool.Spawn(options) is { } shot) Fly(shot).Forget();
        return options.Seconds;
    }

    /// <summary>A shot that was fired lands even when the attack has been broken off.</summary>
    async LightTask<bool> Fly(ProjectileBehaviour shot) => await DestroyProjectile(await shot.Fire(), entityService.Life);

    async LightTask<bool> DestroyProjectile(ProjectileBehaviour shot, CancellationToken token)
    {
        if (HitLifeTime > 0 && HitDisableEmission)
            foreach (var particles in shot.Object.GetBelow<Particles>()) particles.Stop();
        try
        {
            return await Wait.Lightly(HitLifeTime, token);
        }
        finally
        {
            if (shot.Object.Exists()) projectilePool.Despawn(shot);
        }
    }

    static Vector3 GetStart(AttackPartResult.Target target, Vector3 muzzle) =>
        new Vector3(target.SourcePosition2D.X, 0, target.SourcePosition2D.Y) + muzzle;
}
