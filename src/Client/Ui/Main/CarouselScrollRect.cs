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
    bool dragging;

    public override void BeginDrag(Pointer pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (mainPresenter.IsLocked || (IsVertical ? way.Y <= way.X : way.X <= way.Y))
        {
            pointer.PassOn<IDraggable>(this, static (above, pointer) => above.BeginDrag(pointer));
            return;
        }
        dragging = true;
        mainPresenter.LockScroll(this, true);
        base.BeginDrag(pointer);
    }

    public override void Drag(Pointer pointer)
    {
        if (dragging) base.Drag(pointer);
        else pointer.PassOn<IDraggable>(this, static (above, pointer) => above.Drag(pointer));
    }

    public override void EndDrag(Pointer pointer)
    {
        if (dragging) Release();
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

    void ShowTop() => NormalizedPosition = Vector2.One;

    void Release()
    {
        dragging = false;
        mainPresenter.LockScroll(this, false);
    }
}
