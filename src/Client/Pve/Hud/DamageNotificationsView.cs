/*
 * Puts warning signs at twelve places along the edge for the player's own buildings that are in
 * trouble out of sight. The two event handlers pass what concerns them to Report, which stores the
 * point and time of each entity in entities. Tick turns these entries into signs, and drops those
 * that are too old or have come into the picture. Directions are indexes into places, and both
 * arrays of signs follow the same order.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Hud;

/// <summary>Warns at the edge of the window when something of the player's is hit outside of it, or lost for lack of energy.</summary>
public sealed class DamageNotificationsView : Widget, ITickable
{
    const float showTime = 3, size = 76;
    /// <summary>
    /// Stands for a point within the picture, and is no index into places.
    /// </summary>
    const int onScreen = -1;

    /// <summary>The twelve directions, clockwise from the upper left corner; left and right have three each.</summary>
    static readonly Vector2[] places =
    [
        new(0, 1), new(.5f, 1), new(1, 1), new(1, .8f), new(1, .5f), new(1, .2f),
        new(1, 0), new(.5f, 0), new(0, 0), new(0, .2f), new(0, .5f), new(0, .8f),
    ];

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly World world = null!;

    readonly Stack[] nexusRects = Indicators("nexus"), towerRects = Indicators("tower");
    /// <summary>
    /// Keyed by entity, so a further hit renews the time and does not add a second entry. The point
    /// is stored because a destroyed entity still has to be shown.
    /// </summary>
    readonly Dictionary<EntityId, (Vector3 Point, bool IsNexus, double Time)> entities = [];

    /// <param name="view">A point in the picture: (0, 0) is its lower left corner, (1, 1) the upper right one.</param>
    /// <returns>-1 within the picture.</returns>
    public static int GetDirection(Vector2 view) => view switch
    {
        { Y: > 1 } => view.X < 0 ? 0 : view.X <= 1 ? 1 : 2,
        { Y: < 0 } => view.X < 0 ? 8 : view.X <= 1 ? 7 : 6,
        { X: > 1 } => view.Y >= .66f ? 3 : view.Y >= .33f ? 4 : 5,
        { X: < 0 } => view.Y >= .66f ? 11 : view.Y >= .33f ? 10 : 9,
        _ => onScreen,
    };

    public void Tick()
    {
        Span<bool> nexus = stackalloc bool[places.Length], tower = stackalloc bool[places.Length];
        foreach (var (id, (point, isNexus, time)) in entities)
        {
            // Worked out anew at each tick, as the camera may have moved since the hit.
            int direction = GetDirection(point);
            // Dictionary allows Remove during its own enumeration in modern .NET; adding entries
            // here would make the loop throw. An entry that has once been in the picture is gone,
            // and only a new report brings it back.
            if (direction == onScreen || clock.Unscaled - time > showTime) entities.Remove(id);
            else if (isNexus) nexus[direction] = true;
            else tower[direction] = true;
        }
        for (int i = 0; i < places.Length; i++)
        {
            nexusRects[i].Object.Active = nexus[i];
            // Both signs share one spot, so the nexus takes precedence over a tower in the same
            // direction.
            towerRects[i].Object.Active = tower[i] && !nexus[i];
        }
    }

    protected override Component Build() => Layers([.. towerRects, .. nexusRects]);

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnDamageTaken>(OnDamageTaken);
        eventDispatcher.Subscribe<OnEntityDestroyed>(OnEntityDestroyed);
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnDamageTaken>(OnDamageTaken);
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(OnEntityDestroyed);
    }

    static Stack[] Indicators(string icon) =>
        [.. places.Select((place, direction) => Indicator(icon, place).Named($"{icon}_{direction}"))];

    static Stack Indicator(string icon, Vector2 place)
    {
        // On the left and right sides the height is ignored, so the arrow points straight out
        // there, and slantwise only in the corners.
        var outwards = new Vector2(place.X - .5f, place.Y is 0 or 1 ? place.Y - .5f : 0);
        var arrow = Layers(Icon("arrow_up", 32, 0, SideTone.Neutral.Top).Pin(.5f, 1, 0, 20)).Fill();
        // The icon points up, which is 90 degrees, hence the subtraction: place (1, .8) gives 0 -
        // 90 = -90, to the right, and the corner (0, 1) gives 135 - 90 = 45.
        arrow.Rect.Rotation = float.RadiansToDegrees(MathF.Atan2(outwards.Y, outwards.X)) - 90;
        var plate = new Image(SidePlate(SideTone.Neutral, 18, 18)) { CatchesTaps = false };
        var indicator = Layers(arrow, plate.Fill(), Icon(icon, 50).Pin(.5f, .5f), Icon("warning", 36).Pin(1, 1, -6, -6));
        indicator.Object.Active = false;
        return indicator.Size(size, size).Pin(place.X, place.Y);
    }

    /// <summary>
    /// Pixels divided by the picture's size give the shares that the other overload expects: (1.2,
    /// .5) is direction 4, and (1.2, 1.1) is 2, since height is judged first. Without a camera a
    /// point counts as visible, so nothing is reported.
    /// </summary>
    int GetDirection(Vector3 point) =>
        world.MainCamera is { } camera ? GetDirection(camera.ToPixels(point) / camera.Pixels) : onScreen;

    void OnDamageTaken(OnDamageTaken ev)
    {
        var entity = ev.Entity;
        // The nexus sign is reached only by entities that are of type Tower as well.
        if (gameService.GameMode == GameModeEnum.PvE && entity.IsValid && entity.IsType(EntityTypeEnum.Tower))
            Report(entity, entity.Position, entity.IsType(EntityTypeEnum.Nexus));
    }

    void OnEntityDestroyed(OnEntityDestroyed ev)
    {
        // The position comes from the event and not from the entity, and the loss is shown with
        // the tower sign.
        if (ev.NoEnergy) Report(ev.Entity, ev.Position, isNexus: false);
    }

    void Report(IEntity entity, Vector2 position, bool isNexus)
    {
        // The position is flat; its Y becomes the Z of the world, at height 0.
        var point = new Vector3(position.X, 0, position.Y);
        if (entity.PlayerId == gameService.PlayerId && GetDirection(point) != onScreen)
            entities[entity.EntityId] = (point, isNexus, clock.Unscaled);
    }
}
