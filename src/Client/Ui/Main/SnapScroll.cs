using System.Numerics;
using Engine;

namespace Halden.Ui.Main;

/// <summary>
/// Pages side by side. A sideways drag turns them and snaps to one; an upright drag scrolls the page that has settled.
/// </summary>
public sealed class SnapScroll(Component content) : ScrollView(content)
{
    const float speed = 10, gap = .25f, arrival = 10;
    readonly List<RectTransform> pages = [];
    Vector2 last, velocity, released;
    int settled;
    bool isChosen = true, isDragging;

    /// <summary>The page that is shown or on its way.</summary>
    public int Current { get; private set; }

    /// <summary>Another page is on its way.</summary>
    public event Action? Turned;
    /// <summary>The content has come to rest on another page.</summary>
    public event Action? Settled;

    public void Setup(int start)
    {
        (IsHorizontal, HasInertia, Content.Fits, Current, settled) = (true, false, false, start, start);
        Content.AnchorMin = Content.AnchorMax = Content.Pivot = new(0, 1);
        pages.AddRange(Content.Object.Children.Select(page => page.Rect));
        foreach (var page in pages) (page.IsFree, page.AnchorMin, page.AnchorMax, page.Pivot) = (true, new(0, 1), new(0, 1), new(.5f, 1));
        Rect.Resized += Arrange;
        Arrange();
    }

    public void JumpTo(int page, bool immediate = false)
    {
        Go(page);
        if (immediate) Content.AnchoredPosition = last = new(Target(page), 0);
    }

    public override void BeginDrag(Pointer pointer)
    {
        if (isDragging) return;
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        bool isUpright = settled == Current && way.Y > way.X;
        (isDragging, HasInertia, isChosen) = (true, true, isUpright);
        (IsHorizontal, IsVertical) = (!isUpright, isUpright);
        Movement = !isUpright || Content.Size.Y > Rect.Size.Y ? ScrollMovement.Elastic : ScrollMovement.Clamped;
        base.BeginDrag(pointer);
    }

    public override void EndDrag(Pointer pointer)
    {
        if (!isDragging) return;
        released = IsHorizontal ? velocity : Vector2.Zero;
        (isDragging, IsHorizontal, IsVertical) = (false, true, true);
        base.EndDrag(pointer);
    }

    public override void Tick()
    {
        base.Tick();
        float seconds = Loop.Current.Clock.UnscaledDelta;
        if (seconds == 0) return;
        if (!isDragging)
        {
            if (!isChosen) Choose();
            Snap(Math.Min(1, seconds * speed));
        }
        velocity = (Content.AnchoredPosition - last) / seconds;
        last = Content.AnchoredPosition;
    }

    float Target(int page) => Rect.Size.X / 2 - pages[page].AnchoredPosition.X;
    float Offset(int page) => Content.AnchoredPosition.X - Target(page);

    void Arrange()
    {
        var size = Rect.Size;
        for (int i = 0; i < pages.Count; i++)
            (pages[i].SizeDelta, pages[i].AnchoredPosition) = (size, new(size.X * (.5f + (1 + gap) * i), 0));
        Content.SizeDelta = new(size.X * ((1 + gap) * pages.Count - gap), size.Y);
        JumpTo(Current, true);
    }

    void Go(int page)
    {
        (isChosen, HasInertia, Current) = (true, false, Math.Clamp(page, 0, pages.Count - 1));
        Turned?.Invoke();
    }

    /// <summary>After a sideways drag: the nearest page, or the one after it when the swipe has already passed it.</summary>
    void Choose()
    {
        int nearest = Enumerable.Range(0, pages.Count).MinBy(page => Math.Abs(Offset(page)));
        float offset = Offset(nearest);
        bool isPassed = released.X != 0 && MathF.Sign(offset) == MathF.Sign(released.X);
        Go(isPassed ? nearest - MathF.Sign(offset) : nearest);
    }

    void Snap(float part)
    {
        var position = Content.AnchoredPosition;
        Content.AnchoredPosition += new Vector2(Target(Current) - position.X, Math.Clamp(position.Y, 0, Math.Max(0, Content.Size.Y - Rect.Size.Y)) - position.Y) * part;
        if (settled == Current || MathF.Abs(Offset(Current)) >= arrival) return;
        settled = Current;
        Content.AnchoredPosition *= Vector2.UnitX;
        Settled?.Invoke();
    }
}

/// <summary>A list on a page: it follows upright drags itself and hands every drag on to the pages around it.</summary>
public sealed class PageList(Component content) : ScrollView(content)
{
    SnapScroll? Pages => Object.Parent?.GetAbove<SnapScroll>();

    public override void BeginDrag(Pointer pointer)
    {
        pointer.PassOn<IDraggable>(this, static (above, pointer) => above.BeginDrag(pointer));
        if (Pages is not { IsVertical: false }) base.BeginDrag(pointer);
    }

    public override void Drag(Pointer pointer)
    {
        pointer.PassOn<IDraggable>(this, static (above, pointer) => above.Drag(pointer));
        if (Pages is not { IsVertical: false }) base.Drag(pointer);
    }

    public override void EndDrag(Pointer pointer)
    {
        pointer.PassOn<IDraggable>(this, static (above, pointer) => above.EndDrag(pointer));
        base.EndDrag(pointer);
    }
}
