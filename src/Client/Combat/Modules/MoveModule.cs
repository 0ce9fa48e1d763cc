using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Paths;
using Halden.Match;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>
/// Walks along the route that the server gives. How far it has come counts up while it may move: a stop or a freeze loses
/// nothing and makes it jump nowhere.
/// </summary>
public abstract class MoveModule : PartModule, IMovable
{
    [ZInject] protected readonly Clock clock = null!;
    [ZInject] protected readonly GameService gameService = null!;

    protected ITowerOrPawn towerOrPawn = null!;
    Vector2[] points = [];
    bool reachesGoal;
    float passedDistance;
    double countedTo, allowMoveTime, endFreezeTime;
    Tween? slide;

    /// <summary>In physics cells a minute.</summary>
    [DataName("speed")] public float BaseSpeed { get; init; }
    [DataName("move_type")] public MoveTypeEnum MoveType { get; init; }
    /// <summary>How long an attacker stands still after its target died.</summary>
    [DataName("reset_target_stop_time")] public float ResetTargetStopTime { get; init; } = 0.8f;

    public override ModuleUpdateMode UpdateMode => ModuleUpdateMode.EveryFrame;
    public float Speed => BaseSpeed * SpeedMultiplier / 60;
    public float SpeedMultiplier { get; private set; } = 1;
    public Vector2 SpawnVector { get; private set; }

    bool HasPath => reachesGoal && points.Length > 0;

    public override void Initialize(IEntity parent) => towerOrPawn = (ITowerOrPawn)parent;

    public override void Think(float dt)
    {
        if (!gameService.IsValidGame || MoveType == MoveTypeEnum.None || !HasPath || clock.Scaled < Math.Max(allowMoveTime, endFreezeTime)) return;
        CountOn();
        var (point, next) = GetCurrentPoint();
        Parent.Position = point;
        if (next < points.Length) Parent.LookAt(points[next]);
    }

    public void SetPath(IPath<PhysicsCell>? path)
    {
        if (Parent.IsType(EntityTypeEnum.Tower)) return;
        if (path?.Points.Any(cell => !Map.Grid.Contains(cell)) == true) throw new ArgumentException($"The route of {Parent} leaves the map");
        points = path == null ? [] : Array.ConvertAll(path.Points, Map.PhysicsCellToWorld2D);
        reachesGoal = path?.IsValid == true;
        (passedDistance, countedTo) = (0, clock.Scaled);
        if (points.Length > 0) SlideTo(points[0]);
        SetWalk(HasPath);
    }

    public void SetSpeedMultiplier(float value)
    {
        CountOn();
        SpeedMultiplier = value;
    }

    /// <summary>The latest call sets the end, also an earlier one.</summary>
    public void Freeze(float duration)
    {
        CountOn();
        endFreezeTime = clock.Scaled + duration;
    }

    public Vector2 GetVelocity()
    {
        if (MoveType == MoveTypeEnum.None || !HasPath) return Vector2.Zero;
        var (point, next) = GetCurrentPoint();
        return next < points.Length && points[next] != point ? Vector2.Normalize(points[next] - point) * Map.PhysicsSizeToEngine(Speed) : Vector2.Zero;
    }

    public void SetSpawnPoint(Vector2 pos) => SpawnVector = entityService.GetNexus(Parent.PlayerId) is { } nexus ? pos - nexus.Position : Vector2.Zero;

    protected void StopMove(float time)
    {
        CountOn();
        allowMoveTime = Math.Max(allowMoveTime, clock.Scaled + time);
    }

    void CountOn()
    {
        double start = Math.Max(countedTo, Math.Max(allowMoveTime, endFreezeTime));
        if (clock.Scaled > start) passedDistance += (float)(clock.Scaled - start) * Map.PhysicsSizeToEngine(Speed);
        countedTo = clock.Scaled;
    }

    /// <summary>How far it has come, and the number of the point ahead; behind the last one there is none.</summary>
    (Vector2 Point, int Next) GetCurrentPoint()
    {
        float left = passedDistance;
        for (int next = 1; next < points.Length; next++)
        {
            float length = Vector2.Distance(points[next - 1], points[next]);
            if (left < length) return (Vector2.Lerp(points[next - 1], points[next], left / length), next);
            left -= length;
        }
        return (points[^1], points.Length);
    }

    /// <summary>The route begins where the server has the unit; the picture follows there softly.</summary>
    void SlideTo(Vector2 start)
    {
        slide?.Kill();
        if (Parent.GetViewTransform() is not { } view)
        {
            Parent.Position = start;
            return;
        }
        var seen = view.Pose.Position;
        Parent.Position = start;
        view.Pose.Position = seen;
        slide = Motions.Change(view, Speed / 2.5f, () => view.Pose.LocalPosition, value => view.Pose.LocalPosition = value, Vector3.Zero, Vector3.Lerp).Follow(Timing.Unscaled);
    }

    void SetWalk(bool walk)
    {
        towerOrPawn.ResetAnimationTrigger(walk ? "Idle" : "Walk");
        towerOrPawn.ResetAnimationTrigger("Attack");
        towerOrPawn.SetAnimationTrigger(walk ? "Walk" : "Idle");
    }
}
