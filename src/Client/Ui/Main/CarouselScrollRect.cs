using System.Numerics;
using Engine;
using Quillfen.Stratum.Events;

namespace Halden.Ui.Main;

/// <summary>
/// A list on a page of the main window that takes only drags along its own axis and leaves all others to the pages. While
/// it is dragged, nothing else on the pages can be. It is back at its top whenever another page has settled.
/// </summary>
public sealed class CarouselScrollRect(Component content) : ScrollView(content)
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly Pointers pointers = null!;
    Pointer? beginEventData;

    bool IsDragging => beginEventData != null;

    public void CustomSetVerticalNormalizedPosition(float value) => Shift(NormalizedPosition with { Y = value });
    public void CustomSetHorizontalNormalizedPosition(float value) => Shift(NormalizedPosition with { X = value });

    /// <summary>After the content was moved by code: a drag goes on from the new place, a glide at the given speed.</summary>
    public void HandleDraggingAndVelocity(Vector2 velocityBefore)
    {
        if (beginEventData != null) base.BeginDrag(beginEventData);
        Velocity = velocityBefore;
    }

    public override void BeginDrag(Pointer pointer)
    {
        if (mainPresenter.IsLocked || !IsAlongAxis(Vector2.Abs(pointer.Position - pointer.PressPosition)))
        {
            pointer.PassOn<IDraggable>(this, static (above, pointer) => above.BeginDrag(pointer));
            return;
        }
        beginEventData = pointer;
        mainPresenter.LockScroll(this, true);
        base.BeginDrag(pointer);
    }

    public override void Drag(Pointer pointer)
    {
        if (IsDragging) base.Drag(pointer);
        else pointer.PassOn<IDraggable>(this, static (above, pointer) => above.Drag(pointer));
    }

    public override void EndDrag(Pointer pointer)
    {
        if (IsDragging) Release();
        else pointer.PassOn<IDraggable>(this, static (above, pointer) => above.EndDrag(pointer));
        base.EndDrag(pointer);
    }

    protected override void Enabled() => eventDispatcher.Subscribe<OnScrollElementChanged>(ShowTop);

    protected override void Disabled()
    {
        base.Disabled();
        eventDispatcher.Unsubscribe<OnScrollElementChanged>(ShowTop);
        Release();
    }

    /// <summary>The drag has passed the threshold along the list and not across it, or has gone equally far both ways.</summary>
    bool IsAlongAxis(Vector2 way)
    {
        float along = IsVertical ? way.Y : way.X, across = IsVertical ? way.X : way.Y;
        return along >= pointers.DragThreshold && (across < pointers.DragThreshold || across == along);
    }

    void Shift(Vector2 normalizedPosition)
    {
        NormalizedPosition = normalizedPosition;
        HandleDraggingAndVelocity(Velocity);
    }

    void ShowTop() => NormalizedPosition = Vector2.One;

    void Release()
    {
        beginEventData = null;
        mainPresenter.LockScroll(this, false);
    }
}
