/*
 * Manages a pool of pointers for waves that appear outside the picture. Each new wave starts
 * PointTo, which takes an idle pointer from the tracker or creates one. Tick then passes the
 * pointers in use to Update, which moves, hides or frees them. IsActive says that a pointer
 * belongs to a wave, Object.Active only that it is drawn.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Pve.Waves;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hud;

/// <summary>Points to the waves that came while nobody looked, until they are seen or beaten.</summary>
public sealed class WavePointers : Widget, ITickable
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly WavePointer.Factory factory = null!;
    [ZInject] readonly World world = null!;

    readonly List<WavePointer> tracker = [];

    public void Tick()
    {
        if (world.MainCamera is not { } camera) return;
        foreach (var pointer in tracker)
            if (pointer.IsActive) Update(pointer, camera);
    }

    protected override void Created() => eventDispatcher.Subscribe<OnWaveCreated>(OnWaveCreated);
    protected override void Destroyed() => eventDispatcher.Unsubscribe<OnWaveCreated>(OnWaveCreated);
    protected override Component Build() => Layers();

    void OnWaveCreated(OnWaveCreated wave) => PointTo(wave.Pawns).Forget();

    async Task PointTo(IReadOnlyList<IPawn> pawns)
    {
        await Wait.NextFrame(Object.Life); // When a match goes on, the camera comes to its place only now.
        // A wave without valid units, or whose unit nearest to the middle is already in the
        // picture, gets no pointer.
        if (world.MainCamera is not { } camera || GetBestMob(pawns, camera) is not { } best || IsInside(ToView(best, camera))) return;
        var pointer = tracker.Find(pointer => !pointer.IsActive);
        if (pointer == null)
        {
            pointer = factory.Create(Object).Pin(.5f, .5f);
            tracker.Add(pointer);
        }
        pointer.IsActive = true;
        pointer.Track(pawns);
        // Setting IsActive has also switched the object on. It is hidden again so that a reused
        // pointer does not appear at its former place before Update has moved it.
        pointer.Hide();
    }

    void Update(WavePointer pointer, Camera camera)
    {
        if (GetBestMob(pointer.TrackedEntities, camera) is not { } best)
        {
            pointer.IsActive = false;
            return;
        }
        // Fog hides the pointer but leaves IsActive true, so Tick keeps calling Update and the
        // pointer returns once the unit's cell is visible.
        pointer.Object.Active = !gameService.IsFogEnabled || mapController.IsVisible(Map.WorldToCell(best.Position));
        if (!pointer.Object.Active) return;
        var view = ToView(best, camera);
        if (IsInside(view)) pointer.IsActive = false;
        else pointer.SetPosition(best.Position, view);
    }

    /// <summary>The one nearest to the middle of the picture.</summary>
    static IEntity? GetBestMob(IReadOnlyList<IEntity> entities, Camera camera)
    {
        var middle = GetCameraPosition(camera);
        IEntity? best = null;
        // Starting at infinity lets the first valid unit win; with none, the result stays null. On
        // a tie the earlier unit is kept.
        float nearest = float.PositiveInfinity;
        for (int i = 0; i < entities.Count; i++)
        {
            if (!entities[i].IsValid) continue;
            float distance = Vector2.DistanceSquared(entities[i].Position, middle);
            if (distance < nearest)
            {
                best = entities[i];
                nearest = distance;
            }
        }
        return best;
    }

    /// <summary>The point of the ground in the middle of the picture.</summary>
    static Vector2 GetCameraPosition(Camera camera) => Helper.GetWorldFromScreen2D(camera, camera.Pixels / 2);

    static Vector2 ToView(IEntity entity, Camera camera) => camera.ToPixels(entity.GetPoint(0)) / camera.Pixels;
    /// <summary>
    /// Clamping changes only coordinates outside 0 to 1: (1.2, 0.5) becomes (1, 0.5), so it is
    /// outside. A point exactly on the edge is inside.
    /// </summary>
    static bool IsInside(Vector2 view) => view == Vector2.Clamp(view, Vector2.Zero, Vector2.One);
}
