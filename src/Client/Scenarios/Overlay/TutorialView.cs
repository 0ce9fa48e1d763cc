/*
 * Keeps the dark over the screen, the holes in it, the objects lifted above it and the button that
 * takes taps for them. A named mask is a hole whose target the view makes itself, so it stands in
 * both masks and apertures. Changes to the faded objects, the holes or isFadeActive end in
 * UpdateMaskState, which works out anew whether the dark and the button are active. LateTick drops
 * the holes whose targets were destroyed.
 */
using System.Numerics;
using Engine;
using Halden.Ui;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Scenarios.Overlay;

[Template("tutorial")]
public sealed class TutorialView : BaseView, ILateTickable
{
    /// <summary>The draw order that lifts cards above the dark, but leaves them below bubbles and pointers.</summary>
    public const int HandOrder = 25;

    [ZInject] readonly Screen screen = null!;
    readonly Darkness maskContainer = new(Colors.Outline.Fade(.66f)) { HoleMargin = 8, HoleCorner = 18 };
    readonly Button raycastImage = new() { IsBackdrop = true };

    readonly Dictionary<SceneObject, FadedElement> fadedElements = [];
    readonly HashSet<RectTransform> apertures = [];
    readonly Dictionary<string, RectTransform> masks = [];
    bool isFadeActive;

    public bool HasFade => fadedElements.Count > 0;
    public bool CatchesTaps => raycastImage.Object.Active;

    public override Button? EnterButton => raycastImage;

    /// <summary>A hole ends with its target.</summary>
    public void LateTick()
    {
        while (apertures.Count > 0 && apertures.FirstOrDefault(target => target.Object.IsDestroyed) is { } gone) RemoveAperture(gone);
    }

    /// <summary>The object can be a part of any window.</summary>
    public void SetFadeLayer(SceneObject item)
    {
        if (item.Get<DrawOrder>() is { } order) order.Order = DrawOrder.Foreground;
        else item.Add(new DrawOrder(DrawOrder.Foreground));
    }

    public void EnableFade(SceneObject item, Action? onClick)
    {
        // The indexer replaces the action of an object that is faded already, where Add would
        // throw.
        fadedElements[item] = new(onClick);
        if (onClick != null) raycastImage.Renew();
        SetFadeLayer(item);
        UpdateMaskState();
    }

    public void DisableFade(SceneObject item)
    {
        // SetFadeLayer makes no entry here, so an object lifted only by it keeps its draw order.
        if (!fadedElements.Remove(item)) return;
        item.Get<DrawOrder>()?.Remove();
        UpdateMaskState();
    }

    public void ToggleFadeRaycast(SceneObject item, Action? onClick)
    {
        // Only the action of a faded object can change here; a new entry would darken the screen
        // without lifting the object.
        if (!fadedElements.ContainsKey(item))
        {
            EngineConsole.LogError($"Failed to toggle raycast for '{item.Name}': It's not a fade element");
            return;
        }
        fadedElements[item] = new(onClick);
        UpdateMaskState();
    }

    public void ToggleFade(bool enabled)
    {
        // False takes away just this one reason for the dark, which stays while a hole or a faded
        // object is left.
        isFadeActive = enabled;
        UpdateMaskState();
    }

    public void CreateAperture(RectTransform target, bool isCircle)
    {
        // A target gets one hole; a second call for it does not change the shape.
        if (apertures.Add(target)) maskContainer.Open(target, isCircle);
        UpdateMaskState();
    }

    public void RemoveAperture(RectTransform target)
    {
        if (!apertures.Remove(target)) return;
        maskContainer.Close(target);
        UpdateMaskState();
    }

    public void ShowMask(string key, Vector2 p1, Vector2 p2, RectTransform? extra)
    {
        // The first call with a name makes the hole, later ones only move and resize it.
        if (!masks.TryGetValue(key, out var hole))
        {
            hole = CreateApertureRect(key);
            masks.Add(key, hole);
        }
        SetAperture(hole, p1, p2);
        if (extra != null)
        {
            extra.AnchoredPosition = hole.AnchoredPosition;
            extra.SizeDelta = hole.SizeDelta;
        }
    }

    public void HideMask(string key)
    {
        if (!masks.Remove(key, out var hole)) return;
        // The hole is closed before its object is destroyed, so the dark does not keep a target
        // that is gone.
        RemoveAperture(hole);
        hole.Object.Destroy();
    }

    protected override Component Build() => Layers(maskContainer.Fill(), raycastImage.On(null).Fill());

    protected override void Created()
    {
        raycastImage.Clicked += () =>
        {
            // One tap runs the actions of all faded objects. They are copied first, because an
            // action may fade another object and so change the dictionary during the loop.
            foreach (var element in fadedElements.Values.ToArray()) element.OnClick?.Invoke();
        };
        UpdateMaskState();
    }

    /// <summary>A hole that has no element of the interface to follow gets an empty one.</summary>
    RectTransform CreateApertureRect(string key)
    {
        var hole = new SceneObject(key).Rect;
        Object.Add(hole.Object);
        // Registers the hole like any other target, which also turns the dark on.
        CreateAperture(hole, isCircle: false);
        return hole;
    }

    /// <summary>Spans a hole between two pixels of the window.</summary>
    void SetAperture(RectTransform hole, Vector2 p1, Vector2 p2)
    {
        // Min and Max sort each coordinate, so the two points can be any opposite corners: (300,
        // 50) and (100, 200) become (100, 50) and (300, 200).
        var low = Rect.ToLocal(screen.ToWorld(Vector2.Min(p1, p2)));
        var high = Rect.ToLocal(screen.ToWorld(Vector2.Max(p1, p2)));
        // If the conversion left those numbers as they are, the centre would be (200, 125) and the
        // size (200, 150).
        hole.AnchoredPosition = (low + high) / 2;
        hole.SizeDelta = high - low;
    }

    /// <summary>The dark itself lets taps through.</summary>
    void UpdateMaskState()
    {
        maskContainer.Object.Active = isFadeActive || apertures.Count > 0 || fadedElements.Count > 0;
        // One object with an action is enough to block the screen; objects faded with a null
        // action darken it but let taps through.
        raycastImage.Object.Active = fadedElements.Values.Any(element => element.BlockRaycast);
    }

    /// <summary>An object above the dark, and what a tap does for it.</summary>
    public sealed record FadedElement(Action? OnClick)
    {
        public bool BlockRaycast => OnClick != null;
    }
}
