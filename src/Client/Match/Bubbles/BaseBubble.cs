/*
 * Turns a point of the battlefield into a position in the interface for the bubbles derived from
 * it. A derived class supplies the point through GetPosition, while BubbleController asks the
 * virtual properties whether to keep, move or remove the bubble.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Bubbles;

/// <summary>Hangs over a point of the battlefield. Where the map is not revealed yet it is kept outside of the screen.</summary>
/// <param name="offset">From the point, in units of the interface.</param>
public abstract class BaseBubble(Vector2 offset = default) : Widget, IBubble
{
    static readonly Vector2 outside = new(9999);

    [ZInject] protected readonly Clock clock = null!;
    [ZInject] protected readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly World world = null!;

    public virtual bool IsValid => true;
    /// <summary>
    /// While this is false the bubble is placed just once, by RegisterBubble.
    /// </summary>
    public virtual bool NeedRecalculatePosition => false;
    public virtual float LifeTime => -1;

    public abstract void UpdateView();

    public virtual void RecalculatePosition()
    {
        if (!gameService.HasGame)
        {
            // The bubble keeps its last position in this case.
            EngineConsole.LogError($"Failed to recalculate position for '{Object.Name}' ({GetType().Name}): No game ({gameService.GameMode})");
            return;
        }
        var point = GetPosition();
        // The point goes from world to pixels to the screen's space to the parent's local space,
        // and the offset is added last, in interface units.
        Rect.AnchoredPosition = IsRevealed(point) && world.MainCamera is { } camera
            ? Object.Parent!.Rect.ToLocal(screen.ToWorld(camera.ToPixels(point))) + GetOffset()
            : outside;
    }

    public virtual void Destroy() => Object.Destroy();

    protected abstract Vector3 GetPosition();
    protected virtual Vector2 GetOffset() => offset;

    bool IsRevealed(Vector3 point)
    {
        if (!gameService.IsFogEnabled) return true;
        var cell = Map.WorldToCell(point);
        // Validity is tested first, so IsVisible is not asked about a cell outside the map.
        return mapController.IsValidPosition(cell) && mapController.IsVisible(cell);
    }
}
