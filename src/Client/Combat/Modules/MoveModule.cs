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
    List<Vector2> points = [];
    bool reachesGoal;
    /// <summary>The point of the route ahead of it. Behind the last one there is none.</summary>
    int next;
    /// <summary>From the point behind it to the one ahead, and how much of that it has walked.</summary>
    float length, walked;
    double countedTo, allowMoveTime, endFreezeTime;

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
    protected bool HasPath => reachesGoal && points.Count > 1;
    Vector2 Place => next < points.Count ? Vector2.Lerp(points[next - 1], points[next], walked / length) : points[^1];

    public override void Initialize(IEntity parent) => towerOrPawn = (ITowerOrPawn)parent;

    public override void Think(float dt)
    {
        if (!gameService.IsValidGame || MoveType == MoveTypeEnum.None || !HasPath || clock.Scaled < Math.Max(allowMoveTime, endFreezeTime)) return;
        MoveByPath();
    }

    public void SetPath(IPath<PhysicsCell>? path)
    {
        if (Parent.IsType(EntityTypeEnum.Tower)) return;
        var cells = path?.Points ?? [];
        if (!Array.TrueForAll(cells, static cell => Map.Grid.Contains(cell)))
            throw new ArgumentException($"The route of {Parent} leaves the map");
        points.Clear();
        foreach (var cell in cells) points.Add(Map.PhysicsCellToWorld2D(cell));
        reachesGoal = path?.IsValid == true;
        SetOut();
    }

    /// <summary>A route through any points of the ground, which need not be the middles of cells.</summary>
    public void SetPath(IPath<Vector2>? worldPath)
    {
        if (Parent.IsType(EntityTypeEnum.Tower)) return;
        points.Clear();
        points.AddRange(worldPath?.Points ?? []);
        reachesGoal = worldPath?.IsValid == true;
        SetOut();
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
        if (MoveType == MoveTypeEnum.None || !HasPath || next == points.Count) return Vector2.Zero;
        return (points[next] - points[next - 1]) / length * Map.PhysicsSizeToEngine(Speed);
    }

    public void SetSpawnPoint(Vector2 pos) => SpawnVector = entityService.GetNexus(Parent.PlayerId) is { } nexus ? pos - nexus.Position : Vector2.Zero;

    protected override void Detach() => points = [];

    /// <summary>These seconds do not count as walked.</summary>
    protected void Wait(float delta) => countedTo = Math.Min(countedTo + delta, clock.Scaled);

    protected void StopMove(float time)
    {
        CountOn();
        allowMoveTime = Math.Max(allowMoveTime, clock.Scaled + time);
    }

    void SetOut()
    {
        next = 0;
        length = 0;
        walked = 0;
        countedTo = clock.Scaled;
        WalkOn(0);
        if (points.Count > 0) ((IPawn)Parent).SlideTo(points[0], Speed / 2.5f);
        SetWalk(HasPath);
    }

    void MoveByPath()
    {
        CountOn();
        Parent.Position = Place;
        if (next < points.Count) Parent.LookAt(points[next]);
    }

    void CountOn()
    {
        double start = Math.Max(countedTo, Math.Max(allowMoveTime, endFreezeTime));
        if (clock.Scaled > start) WalkOn((float)(clock.Scaled - start) * Map.PhysicsSizeToEngine(Speed));
        countedTo = clock.Scaled;
    }

    void WalkOn(float way)
    {
        for (walked += Math.Max(0, way); next < points.Count && walked >= length; next++)
        {
            walked -= length;
            length = next + 1 < points.Count ? Vector2.Distance(points[next], points[next + 1]) : 0;
        }
    }

    void SetWalk(bool walk)
    {
        towerOrPawn.ResetAnimationTrigger(walk ? "Idle" : "Walk");
        towerOrPawn.ResetAnimationTrigger("Attack");
        towerOrPawn.SetAnimationTrigger(walk ? "Walk" : "Idle");
    }
}
