/*
 * Turns the view's relative position into a line number and raises onRefresh near either end, once
 * until EndRefreshing is called.
 */
using Halden.Ui.Carousel.Sources;

namespace Halden.Ui.Carousel;

/// <summary>Asks for more data when the list is scrolled near one of its ends.</summary>
public sealed class DefaultPullOnRefreshStrategy(IScrollElementsDataSource dataSource, ICarouselView view) : IPullOnRefreshStrategy
{
    public const float ElementsCountBeforeEndToBeginRefresh = 5;

    float normalizedPosition;

    public event Action? onRefresh;

    public bool isRefreshing { get; private set; }
    public int linesCount => dataSource.TotalCount;
    public float normalizedIndex => normalizedPosition * linesCount;
    /// <summary>
    /// With 100 lines, .96 gives index 96, 4 from the end, which is near. Fewer than 10 lines are
    /// near a border everywhere.
    /// </summary>
    public bool IsNearBorder => Math.Min(normalizedIndex, linesCount - normalizedIndex) < ElementsCountBeforeEndToBeginRefresh;

    public void Update()
    {
        normalizedPosition = view.NormalizedScrollPosition;
        if (IsNearBorder) HandleRefresh();
    }

    public void HandleRefresh()
    {
        if (isRefreshing) return;
        // Set before the event, so that a handler may call EndRefreshing at once.
        isRefreshing = true;
        onRefresh?.Invoke();
    }

    public void EndRefreshing() => isRefreshing = false;
}
