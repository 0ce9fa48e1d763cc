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
    /// <summary>The point of the route ahead of it. Behind the last one there is none.</summary>
    int next;
    /// <summary>From the point behind it to the one ahead, and how much of that it has walked.</summary>
    float length, walked;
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

    /// <summary>A route of a single point only says where it stands.</summary>
    bool HasPath => reachesGoal && points.Length > 1;
    Vector2 Place => next < points.Length ? Vector2.Lerp(points[next - 1], points[next], walked / length) : points[^1];

    public override void Initialize(IEntity parent) => towerOrPawn = (ITowerOrPawn)parent;

    public override void Think(float dt)
    {
        if (!gameService.IsValidGame || MoveType == MoveTypeEnum.None || !HasPath || clock.Scaled < Math.Max(allowMoveTime, endFreezeTime)) return;
        CountOn();
        Parent.Position = Place;
        if (next < points.Length) Parent.LookAt(points[next]);
    }

    public void SetPath(IPath<PhysicsCell>? path)
    {
        if (Parent.IsType(EntityTypeEnum.Tower)) return;
        if (path?.Points.Any(cell => !Map.Grid.Contains(cell)) == true) throw new ArgumentException($"The route of {Parent} leaves the map");
        points = path == null ? [] : Array.ConvertAll(path.Points, Map.PhysicsCellToWorld2D);
        reachesGoal = path?.IsValid == true;
        next = 0;
        length = 0;
        walked = 0;
        countedTo = clock.Scaled;
        WalkOn(0);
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
        if (MoveType == MoveTypeEnum.None || !HasPath || next == points.Length) return Vector2.Zero;
        return (points[next] - points[next - 1]) / length * Map.PhysicsSizeToEngine(Speed);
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
        if (clock.Scaled > start) WalkOn((float)(clock.Scaled - start) * Map.PhysicsSizeToEngine(Speed));
        countedTo = clock.Scaled;
    }

    void WalkOn(float way)
    {
        for (walked += Math.Max(0, way); next < points.Length && walked >= length; next++)
        {
            walked -= length;
            length = next + 1 < points.Length ? Vector2.Distance(points[next], points[next + 1]) : 0;
        }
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
        var pose = view.Pose;
        slide = Motions
            .Change(view, Speed / 2.5f, () => pose.LocalPosition, value => pose.LocalPosition = value, Vector3.Zero, Vector3.Lerp)
            .Follow(Timing.Unscaled);
    }

    void SetWalk(bool walk)
    {
        towerOrPawn.ResetAnimationTrigger(walk ? "Idle" : "Walk");
        towerOrPawn.ResetAnimationTrigger("Attack");
        towerOrPawn.SetAnimationTrigger(walk ? "Walk" : "Idle");
    }
}
