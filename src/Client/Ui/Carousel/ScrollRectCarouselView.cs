using System.Numerics;
using Engine;
using Halden.App;
using Halden.Ui.Dialogs;
using Halden.Ui.Main;
using Quillfen.Stratum.Utils;

namespace Halden.Ui.Carousel;

/// <summary>
/// Stands on a scroll view and tells a carousel how far that is scrolled. The scroll view's content stays empty:
/// it only has the length of the whole list.
/// </summary>
public sealed class ScrollRectCarouselView : GUIView, ICarouselView, ITickable
{
    readonly Direction direction;
    float cachedContentSize;
    double compensationAccumulator;
    ScrollMovement? ownMovement;
    Action? resetComplete;

    public ScrollRectCarouselView(CarouselScrollRect scrollRect, Direction direction = Direction.Normal)
    {
        this.direction = direction;
        RawScrollRect = scrollRect;
        scrollRect.Object.Add(this);
    }

    public event Action<ICarouselView, float>? onScrollPositionChanged, onScrollWindowSizeChanged;
    public event Action<ICarouselView, int, float>? onElementSizeChanged;
    public event Action<ICarouselView>? onUpdate;

    public CarouselScrollRect RawScrollRect { get; }
    public CarouselPresenter? CarouselPresenter { get; private set; }
    public SceneObject ItemsRoot => Object;
    public bool IsHorizontal => RawScrollRect.IsHorizontal;
    public int DirectionValue => (int)direction;
    public float NormalizedScrollPosition => RawScrollRect.NormalizedPosition[Axis];
    public float WindowSize => Rect.Size[Axis];

    /// <summary>The same as <see cref="WindowSize"/>: a scroll view is its own viewport.</summary>
    public float ScrollItemsInternalWindowSize => WindowSize;

    /// <summary>How far the content has been moved to the left, or upwards.</summary>
    public float CurrentScrollPosition
    {
        get => Content.AnchoredPosition[Axis] * AxisSign;
        set => Content.AnchoredPosition = Content.AnchoredPosition.WithElement(Axis, value * AxisSign);
    }

    /// <summary>Never less than the window.</summary>
    public float ContentSize
    {
        set
        {
            float size = Math.Max(value, WindowSize);
            if (size.Approximately(cachedContentSize)) return;
            cachedContentSize = size;
            Content.SizeDelta = Vector2.Zero.WithElement(Axis, size);
        }
    }

    RectTransform Content => RawScrollRect.Content;
    int Axis => IsHorizontal ? 0 : 1;
    int AxisSign => IsHorizontal ? -1 : 1;

    /// <summary>A second presenter does not replace the first.</summary>
    public void Bind(CarouselPresenter presenter) => CarouselPresenter ??= presenter;
    public void UnBind() => CarouselPresenter = null;

    /// <summary>What fades or locks all items.</summary>
    public Group InitCanvasGroup() => ItemsRoot.GetOrAddComponent<Group>();

    public void SetContentSize(float size) => ContentSize = size;
    public void OnElementSizeChanged(int index, float newSize) => onElementSizeChanged?.Invoke(this, index, newSize);
    public void CompensateScrollPosition(float delta) => compensationAccumulator += delta;

    /// <summary>A place beyond the ends is cut off, without a spring.</summary>
    public void SetScrollPosition(float position)
    {
        ownMovement ??= RawScrollRect.Movement;
        RawScrollRect.Movement = ScrollMovement.Clamped;
        RestoreMovement().Forget();
        JumpTo(position);
    }

    public void ResetCarouselView(Action? completionHandler)
    {
        resetComplete = completionHandler;
        JumpTo(0);
    }

    /// <summary>Moves the content to the right, or upwards, without disturbing a drag or a glide.</summary>
    public void CompensationScroll(float delta)
    {
        float hidden = cachedContentSize - WindowSize;
        if (hidden <= 0) return;
        float shifted = NormalizedScrollPosition - delta / hidden;
        if (IsHorizontal) RawScrollRect.CustomSetHorizontalNormalizedPosition(shifted);
        else RawScrollRect.CustomSetVerticalNormalizedPosition(shifted);
    }

    public void Tick()
    {
        onUpdate?.Invoke(this);
        if (compensationAccumulator != 0) ApplyCompensation();
        UpdateWindowSize();
    }

    public void UpdateWindowSize() => onScrollWindowSizeChanged?.Invoke(this, WindowSize);

    /// <summary>A compensation that is still to be applied counts already.</summary>
    public void UpdateScrollPosition() =>
        onScrollPositionChanged?.Invoke(this, CurrentScrollPosition * DirectionValue + (float)compensationAccumulator);

    protected override void Created()
    {
        if (RawScrollRect is { IsHorizontal: true, IsVertical: true })
            throw new InvalidOperationException("ScrollRect component for carousel can be either horizontal or vertical");
        Content.Fits = false;
        this.AnchorAtStart(Content);
        RawScrollRect.Changed += OnScrolled;
    }

    protected override void Destroyed()
    {
        onScrollPositionChanged = null;
        onScrollWindowSizeChanged = null;
        RawScrollRect.Changed -= OnScrolled;
        base.Destroyed();
    }

    void OnScrolled()
    {
        UpdateScrollPosition();
        var completed = resetComplete;
        resetComplete = null;
        completed?.Invoke();
    }

    void ApplyCompensation()
    {
        CompensationScroll((float)compensationAccumulator * DirectionValue * AxisSign);
        compensationAccumulator = 0;
        UpdateScrollPosition();
    }

    void JumpTo(float position)
    {
        compensationAccumulator = 0;
        CurrentScrollPosition = position * DirectionValue;
        RawScrollRect.HandleDraggingAndVelocity(Vector2.Zero);
        UpdateScrollPosition();
    }

    /// <summary>The scroll view clamps in its tick, so it is given one.</summary>
    async Task RestoreMovement()
    {
        await Wait.NextFrame();
        RawScrollRect.Movement = ownMovement ?? RawScrollRect.Movement;
        ownMovement = null;
    }
}
