using Engine;
using Halden.App;
using Halden.Ui.Dialogs;

namespace Halden.Ui.Carousel.Sheets;

/// <summary>Makes a dialog a sheet that is pulled up and down by its lists and its handles, and closes when it is pulled out.</summary>
public sealed class CarouselResizeByScrollComponent : Component
{
    /// <summary>What stays free below the dialog's upper edge: at the sheet's top, and at the limit of a drag.</summary>
    public float maxTopOffset = 313, limitTopOffset = 150;

    readonly GUIDialog dialog;
    readonly RectTransform resizableRoot;
    readonly IReadOnlyList<ScrollRectCarouselView> carouselViews;
    readonly IReadOnlyList<ScrollAndResizeDragEventCatcher> additionalEventCatchers;
    readonly OrderedDictionary<ScrollRectCarouselView, CarouselResizeByScrollStrategy> strategies = [];

    /// <param name="resizableRoot">The sheet, at its resting height.</param>
    public CarouselResizeByScrollComponent(
        GUIDialog dialog, RectTransform resizableRoot, IReadOnlyList<ScrollRectCarouselView> carouselViews,
        params IReadOnlyList<ScrollAndResizeDragEventCatcher> additionalEventCatchers)
    {
        this.dialog = dialog;
        this.resizableRoot = resizableRoot;
        this.carouselViews = carouselViews;
        this.additionalEventCatchers = additionalEventCatchers;
        dialog.onShown += OnShown;
        dialog.onClosed += OnClose;
    }

    CarouselResizeByScrollStrategy? ActiveStrategy => GetCurrentActiveCarousel() is { } view ? strategies[view] : null;

    public void OnShown(GUIDialog view)
    {
        if (strategies.Count == 0) Init();
    }

    public void Init()
    {
        dialog.Rect.LayoutNow();
        foreach (var view in carouselViews) Equip(view);
        SubscribeOnCustomDragEvents();
        OnNeedToInitialize();
    }

    public float CalculateMaxExpandDelta(float topOffset) => Math.Abs(dialog.Rect.Size.Y) - topOffset - resizableRoot.SizeDelta.Y;

    public ScrollRectCarouselView? GetCurrentActiveCarousel() =>
        strategies.Keys.FirstOrDefault(view => view.Object.Active) ?? strategies.Keys.FirstOrDefault();

    /// <summary>The sheet's present height becomes its resting one.</summary>
    public void OnNeedToInitialize()
    {
        foreach (var strategy in strategies.Values) strategy.Initialize();
    }

    void Equip(ScrollRectCarouselView view)
    {
        var strategy = view.Object.GetOrAddComponent<CarouselResizeByScrollStrategy>();
        strategies.Add(view, strategy);
        strategy.resizeRoot = resizableRoot;
        strategy.deltaLimit = CalculateMaxExpandDelta(limitTopOffset);
        strategy.maxDelta = CalculateMaxExpandDelta(maxTopOffset);
        strategy.closeDelta = Math.Abs(resizableRoot.SizeDelta.Y);
        strategy.onEndCloseAnimation += OnEndCloseAnimation;
    }

    void SubscribeOnCustomDragEvents()
    {
        foreach (var catcher in additionalEventCatchers)
        {
            catcher.onDrag += OnDrag;
            catcher.onEndDrag += OnEndDrag;
        }
    }

    void OnDrag(Pointer eventData) => ActiveStrategy?.DragFromAdditionalComponent(eventData);
    void OnEndDrag(Pointer eventData) => ActiveStrategy?.EndDragFromAdditionalComponent();

    /// <summary>A dialog refuses to close in its first moment, but this one is out of sight already.</summary>
    void OnEndCloseAnimation() => dialog.Close(force: true);

    void OnClose(IGUIView window)
    {
        foreach (var strategy in strategies.Values) strategy.onEndCloseAnimation -= OnEndCloseAnimation;
        foreach (var catcher in additionalEventCatchers)
        {
            catcher.onDrag -= OnDrag;
            catcher.onEndDrag -= OnEndDrag;
        }
        dialog.onShown -= OnShown;
        dialog.onClosed -= OnClose;
    }
}
