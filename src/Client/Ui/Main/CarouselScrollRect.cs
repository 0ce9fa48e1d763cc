using System.Numerics;
using Engine;
using Quillfen.Stratum.Events;

namespace Halden.Ui.Main;

/// <summary>
/// A list on a page of the main window that takes only drags along its own axis and leaves all others to the pages.
/// While it is dragged, nobody else is. It is back at its top whenever another page has settled.
/// </summary>
public sealed class CarouselScrollRect(Component content) : ScrollView(content)
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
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
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (mainPresenter.IsLocked || (IsVertical ? way.Y <= way.X : way.X <= way.Y))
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
