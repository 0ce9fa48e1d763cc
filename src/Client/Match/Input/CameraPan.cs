/*
 * Turns the drag of one pointer into moves of the CombatCamera. OnPressed stores the pointer and
 * the ground point under it; from then on Tick calls Pull until the release, and Glide afterwards
 * while any velocity is left. Pull prepares the velocity and the slowdown that Glide uses. Game
 * events decide whether the camera may move and where it starts.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Input;

/// <summary>On a survival map the player drags the map under the camera. When he lets go, it glides on.</summary>
public sealed class CameraPan(CombatCamera camera) : Component, ITickable
{
    /// <summary>A glide lasts 1 / dragGravity seconds.</summary>
    const float dragGravity = 2;
    /// <summary>The shortest pull after which the map glides on, as the square of its length in halves of the window.</summary>
    const float shortWay = .05f;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly Pointers pointers = null!;
    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly World world = null!;

    bool lockCameraMove;
    Pointer? pulling;
    /// <summary>
    /// The velocity is a ground step per tick, not per second; dragGravityValue is what it loses
    /// per second.
    /// </summary>
    Vector2 grasped, dragVelocity, dragGravityValue;

    public void Tick()
    {
        if (pulling != null) Pull(pulling);
        else if (dragVelocity != Vector2.Zero) Glide();
    }

    protected override void Enabled()
    {
        pointers.Pressed += OnPressed;
        pointers.Released += OnReleased;
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Subscribe<OnLockCameraMove>(OnLockCameraMove);
    }

    protected override void Disabled()
    {
        pointers.Pressed -= OnPressed;
        pointers.Released -= OnReleased;
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Unsubscribe<OnLockCameraMove>(OnLockCameraMove);
    }

    void OnGameInit(OnGameInit game)
    {
        bool isTrainingOnSurvivalMap = gameService.GameMode == GameModeEnum.Training && !game.Level.Map.GetData().IsPvP;
        // Must come before the position is set below, because the camera clamps a new position to
        // the map's limits only while this is true.
        camera.AllowCameraMove = gameService.GameMode == GameModeEnum.PvE || isTrainingOnSurvivalMap;
        // A training is prepared before any match starts.
        if (isTrainingOnSurvivalMap && Array.Find(game.Level.Map.Entities, preset => preset.IsNexus) is { } nexus)
            camera.Position = Map.CellToWorld2D(nexus.Position);
    }

    void OnGameStarted(OnGameStarted game)
    {
        // Going to a cell and back places the camera on the cell's own point, not on the exact
        // position of the nexus.
        if (camera.AllowCameraMove && entityService.GetNexus(game.PlayerId) is { } nexus) camera.Position = Map.CellToWorld2D(Map.WorldToCell(nexus.Position));
    }

    void OnLockCameraMove(OnLockCameraMove ev) => lockCameraMove = ev.IsLocked;

    void OnPressed(Pointer pointer)
    {
        // A second pointer is ignored while one is pulling, and so is a press that hit something.
        // An accepted press also stops a running glide.
        if (!camera.AllowCameraMove || pulling != null || pointer.Hit != null) return;
        pulling = pointer;
        grasped = Under(pointer);
        dragVelocity = Vector2.Zero;
    }

    void OnReleased(Pointer pointer)
    {
        if (pointer == pulling) pulling = null;
    }

    /// <summary>The point that was grasped stays under the pointer.</summary>
    void Pull(Pointer pointer)
    {
        if (lockCameraMove)
        {
            EngineConsole.Log("Camera locked");
            pulling = null;
            return;
        }
        // If (5, 5) was grasped and (4, 5) is now under the pointer, the camera moves by (1, 0),
        // which brings the grasped point back.
        var step = grasped - Under(pointer);
        // Measured from the press, not from the last tick. In a window 1000 pixels wide, 100
        // pixels sideways give 0.2 squared, 0.04, which is short; 120 pixels give 0.0576 and a
        // glide.
        bool isShort = (2 * (pointer.Position - pointer.PressPosition) / screen.Pixels).LengthSquared() < shortWay;
        (dragVelocity, dragGravityValue) = isShort ? default : (step, step * dragGravity);
        camera.Move(step);
    }

    void Glide()
    {
        var before = dragVelocity;
        // A step of 0.4 loses 0.8 per second and so reaches zero after half a second.
        dragVelocity -= dragGravityValue * clock.UnscaledDelta;
        // A long frame can take off more than is left. The negative dot product shows that the
        // direction has flipped, and the glide ends instead of running backwards.
        if (Vector2.Dot(before, dragVelocity) < 0) dragVelocity = Vector2.Zero;
        camera.Move(dragVelocity);
    }

    /// <summary>
    /// Depends on where the camera stands now, so a resting pointer gives another point after each
    /// move.
    /// </summary>
    Vector2 Under(Pointer pointer) => Helper.GetWorldFromScreen2D(world.MainCamera!, pointer.Position);
}
