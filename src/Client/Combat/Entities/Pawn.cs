/*
 * Runs a unit on top of BaseEntity: Init dresses the view and shows the food that the unit takes,
 * Tick carries the running turn and slide forward, and LeaveView lets the body lie for a while.
 * The position changes at once, and only the picture catches up. Turns are begun and advanced on
 * the scaled clock and slides on the unscaled one; mixing the two would break their timing.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Combat.Views;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match.Bubbles;

namespace Halden.Combat.Entities;

/// <summary>A walking or flying unit. Its body stays for a while when it has fallen.</summary>
public sealed class Pawn(PawnParameters par)
    : BaseEntity<PawnModel>(par.Model, par.EntityId, par.ParentId, par.PlayerId, par.Position, par.IsValid, par.Level), IPawn
{
    const float fallenSeconds = 5, turnSeconds = .5f;

    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly EntityService entityService = null!;

    /// <summary>
    /// Turning and Sliding are mutable structs: as readonly fields they would be advanced on a copy
    /// and not move on.
    /// </summary>
    Turning turning;
    Sliding sliding;

    public int Capacity { get; set; } = par.Model.Capacity;
    public int SpawnModuleWave => par.Wave;
    public override int Size => 1;
    public override float PhysicsRadius => sourceDef.PhysicalRadius;
    protected override float DefaultHeight => Heights.Walking;

    public override IEnumerable<MapCell> GetPositions() => [Map.WorldToCell(Position)];
    /// <summary>
    /// Combined flags match neither comparison: Pawn | Victim gives false.
    /// </summary>
    public override bool IsType(EntityTypeEnum type) => type == EntityTypeEnum.Victim ? HasModuleComponent<IVictim>() : type == EntityTypeEnum.Pawn;

    public override void Init()
    {
        base.Init();
        EnableOutline(true);
        SetSkin();
        bool takesRoom = gameService.GameMode == GameModeEnum.PvE && PlayerId == gameService.PlayerId && Capacity != 0;
        if (!takesRoom || entityService.GetEntity(ParentId) is not { } parent) return;
        var place = parent.GetLastPosition(); // A spell that brings units is spent by now.
        bubbleFactory.CreateResourceChangeEffect(parent, new(place.X, 0, place.Y), -Capacity, ChangeResourceEnum.Food).Forget();
    }

    public override void Tick()
    {
        turning.Advance(clock.Scaled);
        sliding.Advance(clock.Unscaled);
        base.Tick();
    }

    public void EnableOutline(bool enable) => View?.Skin.EnableOutline(enable);

    public void SlideTo(Vector2 position, float seconds)
    {
        var picture = GetViewTransform();
        // Read before Position changes, so that the slide begins where the picture was last seen.
        var seen = picture?.Pose.Position ?? default;
        Position = position;
        if (picture != null) sliding.Begin(picture, seen, seconds, clock.Unscaled);
    }

    public override void LookAt(Vector2 position)
    {
        // A target at the unit's own place gives a zero direction, which Begin ignores; a turn
        // under way then goes on.
        if (View != null) turning.Begin(View.Object, position - GetLastPosition(), Vector3.UnitY, turnSeconds, clock.Scaled);
    }

    protected override EntityBehaviour CreateView(Vector2 position)
    {
        var way = sourceDef.GetModule<IMovable>()?.MoveType ?? MoveTypeEnum.None;
        // Air is tested first, so a unit that can do both starts in the air.
        float height = way.HasFlag(MoveTypeEnum.Air) ? Heights.Flying : way.HasFlag(MoveTypeEnum.Ground) ? Heights.Walking : 0;
        return entityViewFactory.Spawn(this, new(position.X, height, position.Y));
    }

    protected override void LeaveView()
    {
        EnableOutline(false);
        Fall(fallenSeconds).Forget();
    }
}
