/*
 * Passes events from the view to the scroll controller and the data source, and corrections back
 * to the view. Scrolling, a new window size or a new element size updates the state concerned and
 * then calls FollowView, which places the controller at the stored position. If the controller
 * reports a shift, position and view move by the same amount. Bind must come before the view can
 * drive anything.
 */
using Engine;
using Halden.Ui.Carousel.Sources;

namespace Halden.Ui.Carousel;

/// <summary>A list of any length that has scene objects only for what is in sight. It joins a view to a scroll controller.</summary>
public class CarouselPresenter(IScrollElementsDataSource elementsHolder, IScrollElementFactory elementsFactory)
{
    readonly IScrollController scrollController = new ScrollController(elementsHolder, elementsFactory);
    ICarouselView? view;
    IPullOnRefreshStrategy? pullOnRefreshStrategy;

    // Where the view is, or will be once it has compensated. The controller is brought back here after each change.
    double position;

    /// <summary>The owner loads more data, then calls the strategy's <c>EndRefreshing</c>.</summary>
    public event Action<IPullOnRefreshStrategy>? onPullOnRefresh;

    /// <summary>
    /// Asks the component itself, because the field keeps its reference until Unbind, even if the
    /// scene object is gone.
    /// </summary>
    public bool ViewIsAlive => (view as Component).Exists();

    public void Bind(ICarouselView view)
    {
        // Drops the previous view first; otherwise its events would go on moving this list.
        Unbind();
        this.view = view;
        view.onScrollPositionChanged += OnScrollPositionChanged;
        view.onScrollWindowSizeChanged += OnWindowSizeChanged;
        view.onElementSizeChanged += OnElementSizeChanged;
        view.onUpdate += OnUpdate;
        // Each binding gets a fresh strategy, which starts out not refreshing. Handlers of
        // onPullOnRefresh stay attached across bindings.
        pullOnRefreshStrategy = new DefaultPullOnRefreshStrategy(elementsHolder, view);
        pullOnRefreshStrategy.onRefresh += OnPullOnRefresh;
        scrollController.OnPositionCompensation += OnPositionCompensation;
    }

    public void Unbind()
    {
        // Makes a second call harmless. Past this point the strategy is set too, since Bind
        // assigns both.
        if (view == null) return;
        view.onScrollPositionChanged -= OnScrollPositionChanged;
        view.onScrollWindowSizeChanged -= OnWindowSizeChanged;
        view.onElementSizeChanged -= OnElementSizeChanged;
        view.onUpdate -= OnUpdate;
        pullOnRefreshStrategy!.onRefresh -= OnPullOnRefresh;
        scrollController.OnPositionCompensation -= OnPositionCompensation;
        pullOnRefreshStrategy = null;
        view = null;
    }

    /// <summary>After a change of the data: makes all elements anew.</summary>
    public void ReloadData()
    {
        // Read before Reset and set again after it, so that the controller has its window back
        // when FollowView asks for the position.
        float windowSize = scrollController.WindowSize;
        UpdateContentSize();
        scrollController.Reset();
        scrollController.SetWindowSize(windowSize);
        FollowView();
    }

    public void InstantScrollToLine(int index)
    {
        // The view learns the current length before it is told to scroll, as the data may have
        // grown since its last update.
        UpdateContentSize();
        view?.SetScrollPosition(elementsHolder.GetElementPosition(index));
    }

    /// <summary>To the first item that matches, if any does.</summary>
    public void InstantScrollToItem<T>(Func<T, bool> searchPredicate)
    {
        var grid = elementsHolder as GridDataSource<T>;
        var items = grid?.rawData ?? (elementsHolder as ListDataSource<T>)?.data
            ?? throw new NotImplementedException($"Unknown type {elementsHolder.GetType().Name}");
        // The index of -1 marks that nothing matched. In a grid the item's index is then turned
        // into its line, while in a list the two are the same.
        var (index, item) = items.Index().FirstOrDefault(entry => searchPredicate(entry.Item), (-1, default!));
        if (index >= 0 && item != null) InstantScrollToLine(grid?.GetCarouselLineIndex(index) ?? index);
    }

    void OnScrollPositionChanged(ICarouselView sender, float newPosition)
    {
        position = newPosition;
        FollowView();
        pullOnRefreshStrategy?.Update();
    }

    void OnWindowSizeChanged(ICarouselView sender, float newWindowSize)
    {
        // A layout may report a negative size; the controller gets 0 instead.
        scrollController.SetWindowSize(Math.Max(0, newWindowSize));
        FollowView();
    }

    void OnElementSizeChanged(ICarouselView sender, int index, float newSize)
    {
        // The source must know the new size before the controller looks at the positions again.
        elementsHolder.ElementSizeChanged(index, newSize);
        FollowView();
    }

    void OnUpdate(ICarouselView sender) => UpdateContentSize();

    void OnPullOnRefresh() => onPullOnRefresh?.Invoke(pullOnRefreshStrategy!);

    void OnPositionCompensation(object? sender, ScrollControllerChangedEventArgs change)
    {
        if (!ViewIsAlive) return;
        // Only the difference counts: a change from 500 to 540 moves both position and view by 40,
        // so what is in sight stays where it is.
        position += change.newValue - change.oldValue;
        view!.CompensateScrollPosition(change.newValue - change.oldValue);
    }

    void FollowView() => scrollController.SetPosition((float)position);

    void UpdateContentSize()
    {
        if (ViewIsAlive) view!.SetContentSize(elementsHolder.totalHolderSize);
    }
}
