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
    /// <summary>Each point with the way from the first one to it.</summary>
    List<(Vector2 Point, float Way)> route = [];
    bool reachesGoal;
    /// <summary>Along the route, until <see cref="countedTo"/>.</summary>
    float walked;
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
    protected bool HasPath => reachesGoal && route.Count > 1;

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
        route.Clear();
        foreach (var cell in cells) AddPoint(Map.PhysicsCellToWorld2D(cell));
        reachesGoal = path?.IsValid == true;
        SetOut();
    }

    /// <summary>A route through any points of the ground, which need not be the middles of cells.</summary>
    public void SetPath(IPath<Vector2>? worldPath)
    {
        if (Parent.IsType(EntityTypeEnum.Tower)) return;
        route.Clear();
        foreach (var point in worldPath?.Points ?? []) AddPoint(point);
        reachesGoal = worldPath?.IsValid == true;
        SetOut();
    }

    public void SetSpeedMultiplier(float value)
    {
        CountOn();
        SpeedMultiplier = value;
    }

    /// <summary>The latest call decides when the freeze ends, even if that is earlier than before.</summary>
    public void Freeze(float duration)
    {
        CountOn();
        endFreezeTime = clock.Scaled + duration;
    }

    public Vector2 GetVelocity()
    {
        if (MoveType == MoveTypeEnum.None || !HasPath) return Vector2.Zero;
        int behind = GetCurrentPoint(GetPassedDistance(), out _);
        if (behind == route.Count) return Vector2.Zero;
        return Vector2.Normalize(route[behind + 1].Point - route[behind].Point) * Map.PhysicsSizeToEngine(Speed);
    }

    /// <summary>On the ground, since it set out on its route.</summary>
    public float GetPassedDistance()
    {
        double seconds = clock.Scaled - Math.Max(countedTo, Math.Max(allowMoveTime, endFreezeTime));
        return seconds > 0 && Speed > 0 ? walked + (float)seconds * Map.PhysicsSizeToEngine(Speed) : walked;
    }

    /// <summary>Where its route has led after a distance.</summary>
    /// <returns>The index of the point behind that place; past the end, the number of points.</returns>
    public int GetCurrentPoint(float passedDistance, out Vector2 currentPosition)
    {
        for (int i = 0; i < route.Count - 1; i++)
        {
            var from = route[i];
            var to = route[i + 1];
            if (passedDistance > to.Way || to.Way == from.Way) continue;
            currentPosition = Vector2.Lerp(from.Point, to.Point, (passedDistance - from.Way) / (to.Way - from.Way));
            return i;
        }
        currentPosition = route.Count > 0 ? route[^1].Point : Parent.GetLastPosition();
        return route.Count;
    }

    public void SetSpawnPoint(Vector2 pos) => SpawnVector = entityService.GetNexus(Parent.PlayerId) is { } nexus ? pos - nexus.Position : Vector2.Zero;

    protected override void Detach() => route = [];

    /// <summary>These seconds do not count as walked.</summary>
    protected void Wait(float delta) => countedTo = Math.Min(countedTo + delta, clock.Scaled);

    protected void StopMove(float time)
    {
        CountOn();
        allowMoveTime = Math.Max(allowMoveTime, clock.Scaled + time);
    }

    void AddPoint(Vector2 point) => route.Add((point, route is [.., var last] ? last.Way + Vector2.Distance(last.Point, point) : 0));

    void SetOut()
    {
        walked = 0;
        countedTo = clock.Scaled;
        if (route.Count > 0) ((IPawn)Parent).SlideTo(route[0].Point, Speed / 2.5f);
        SetWalk(HasPath);
    }

    void MoveByPath()
    {
        CountOn();
        int behind = GetCurrentPoint(walked, out var place);
        Parent.Position = place;
        if (behind < route.Count) Parent.LookAt(route[behind + 1].Point);
    }

    void CountOn()
    {
        walked = GetPassedDistance();
        countedTo = clock.Scaled;
    }

    void SetWalk(bool walk)
    {
        towerOrPawn.ResetAnimationTrigger(walk ? "Idle" : "Walk");
        towerOrPawn.ResetAnimationTrigger("Attack");
        towerOrPawn.SetAnimationTrigger(walk ? "Walk" : "Idle");
    }
}
