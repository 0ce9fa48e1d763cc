using System.Numerics;
using Engine;

namespace Halden.Ui.Carousel.Sheets;

/// <summary>
/// Stands on the carousel of a sheet that rises from the bottom of the screen, and moves the sheet's top edge with
/// the drags. From low to high the edge knows four places: closed, resting, the top, and the limit of a drag.
/// </summary>
public sealed class CarouselResizeByScrollStrategy : Component, IDraggable
{
    public enum State { OverTop, Top, ScrollAndResize, ClampToBottomOrClose }

    /// <summary>Once the list has no height left, the sheet moves as a whole.</summary>
    public enum DragWorkingState { Resizing, ChangingPosition }

    public enum DragSource { CarouselScroll, AdditionalHandler }

    public RectTransform resizeRoot = null!;
    /// <summary>From the resting edge to the limit, to the top, and down to the closed place.</summary>
    public float deltaLimit = 300, maxDelta = 500, closeDelta = 700;
    /// <summary>Above this normalized position the list is at its top, and a drag downwards takes the sheet along.</summary>
    public float endOfTop = .999f;
    public ScrollAccelerationAnimationSettings scrollAccelerationAnimationSettings = new();
    public PunchAnimationSettings punchAnimationSettings = new();

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly Screen screen = null!;
    DragWorkingState dragWorkingState;
    Vector2 startPosition;
    float overtop, top, bottom, close, lowerEdge;
    Tween? animation;
    float lastStep;
    double lastStepTime;
    // The list as it was before the step: its scroll view hears of each step first.
    float listPosition, listNormalizedPosition;

    public event Action? onEndCloseAnimation;

    public State CurrentState { get; private set; }

    ScrollRectCarouselView Carousel => Object.Get<ScrollRectCarouselView>()!;
    float Edge => resizeRoot.OffsetMax.Y;

    /// <summary>Takes the sheet's present edge for the resting one.</summary>
    public void Initialize()
    {
        bottom = Edge;
        overtop = bottom + deltaLimit;
        top = bottom + maxDelta;
        close = bottom - closeDelta;
        lowerEdge = resizeRoot.OffsetMin.Y;
        CurrentState = State.ScrollAndResize;
    }

    public void DragByCarouselScrollInput(Pointer eventData)
    {
        float step = TakeStep(eventData);
        bool canResize = CurrentState is State.ScrollAndResize or State.ClampToBottomOrClose;
        if (canResize && (step >= 0 || listNormalizedPosition > endOfTop))
        {
            OnDragInternal(step, eventData, DragSource.CarouselScroll);
            HoldList();
        }
        NoteList();
    }

    public void DragFromAdditionalComponent(Pointer eventData) => OnDragInternal(TakeStep(eventData), eventData, DragSource.AdditionalHandler);

    public void EndDragByCarouselScrollInput() => OnEndDragInternal();
    public void EndDragFromAdditionalComponent() => OnEndDragInternal();

    public void SetWindowSize(float offsetMaxY) => resizeRoot.OffsetMax = resizeRoot.OffsetMax with { Y = offsetMaxY };
    public void UpdateWindowDeltaPosition(float delta) => resizeRoot.AnchoredPosition += new Vector2(0, delta);

    public void ResetToStartWindowPosition()
    {
        resizeRoot.AnchoredPosition = startPosition;
        dragWorkingState = DragWorkingState.Resizing;
    }

    public Tween AnimateResizeTo(float endSize)
    {
        var settings = scrollAccelerationAnimationSettings;
        return Animate(endSize, Math.Abs(Edge - endSize) / settings.animationSpeed, settings.ease);
    }

    public Tween AnimatePunchTo(float endSize) => Animate(endSize, punchAnimationSettings.animationTime, punchAnimationSettings.ease);

    void IDraggable.BeginDrag(Pointer pointer) => NoteList();
    void IDraggable.Drag(Pointer pointer) => DragByCarouselScrollInput(pointer);
    void IDraggable.EndDrag(Pointer pointer) => EndDragByCarouselScrollInput();

    float TakeStep(Pointer pointer)
    {
        lastStep = pointer.Delta.Y / screen.Scale;
        lastStepTime = clock.Real;
        return lastStep;
    }

    void NoteList()
    {
        listPosition = Carousel.CurrentScrollPosition;
        listNormalizedPosition = Carousel.NormalizedScrollPosition;
    }

    /// <summary>A step that has moved the sheet does not scroll the list as well.</summary>
    void HoldList()
    {
        Rect.LayoutNow();
        Carousel.CurrentScrollPosition = listPosition;
        Carousel.RawScrollRect.HandleDraggingAndVelocity(Vector2.Zero);
    }

    void OnDragInternal(float step, Pointer eventData, DragSource source)
    {
        animation?.Kill();
        if (dragWorkingState == DragWorkingState.ChangingPosition)
        {
            UpdateWindowDeltaPosition(step);
            if (resizeRoot.AnchoredPosition.Y >= startPosition.Y) ResetToStartWindowPosition();
            return;
        }
        Rect.LayoutNow();
        float listHeight = Carousel.WindowSize;
        UpdateResize(Math.Max(step, -listHeight), eventData, source);
        if (step > -listHeight) return;
        startPosition = resizeRoot.AnchoredPosition;
        UpdateWindowDeltaPosition(step);
        dragWorkingState = DragWorkingState.ChangingPosition;
    }

    void UpdateResize(float delta, Pointer eventData, DragSource source)
    {
        float edge = Edge + delta;
        if (edge > overtop)
        {
            if (source == DragSource.AdditionalHandler) eventData.CancelDrag();
            CurrentState = State.OverTop;
            OnEndDragInternal();
            return;
        }
        SetWindowSize(edge);
        if (edge >= top) CurrentState = State.OverTop;
        else CurrentState = edge > bottom ? State.ScrollAndResize : State.ClampToBottomOrClose;
    }

    void OnEndDragInternal()
    {
        var settings = scrollAccelerationAnimationSettings;
        bool isThrown = clock.Real - lastStepTime < Pointer.RestTime && Math.Abs(lastStep) > settings.minScrollSpeedToStartAnimation;
        bool isThrownDown = isThrown && lastStep < 0;
        switch (CurrentState)
        {
            case State.OverTop:
                SpringToTop();
                break;
            case State.ScrollAndResize when isThrownDown:
                AnimateResizeTo(bottom);
                break;
            case State.ScrollAndResize when isThrown:
                AnimateResizeTo(top + settings.maxOverTopValue).Then(SpringToTop);
                break;
            case State.ClampToBottomOrClose when isThrownDown || Math.Abs(Edge - close) <= Math.Abs(Edge - bottom):
                AnimateResizeTo(close).Then(EndClosing);
                break;
            case State.ClampToBottomOrClose:
                if (dragWorkingState == DragWorkingState.ChangingPosition) ResetToStartWindowPosition();
                AnimatePunchTo(bottom);
                CurrentState = State.ScrollAndResize;
                break;
        }
    }

    void SpringToTop()
    {
        AnimatePunchTo(top);
        CurrentState = State.Top;
    }

    /// <summary>The closed sheet is put back at rest, where its next showing finds it.</summary>
    void EndClosing()
    {
        onEndCloseAnimation?.Invoke();
        resizeRoot.SetBottom(lowerEdge);
        SetWindowSize(bottom);
        dragWorkingState = DragWorkingState.Resizing;
        CurrentState = State.ScrollAndResize;
    }

    Tween Animate(float endSize, float seconds, Func<float, float> ease)
    {
        animation?.Kill();
        animation = Motions.Change(Object, seconds, () => Edge, SetWindowSize, endSize, float.Lerp).Ease(ease).Follow(Timing.Unscaled);
        return animation;
    }
}
