/*
 * Hands the grid's source and line factory to the base presenter; visibleViews is the factory's
 * own dictionary, so it changes live.
 */
using Halden.Ui.Carousel.Sources;

namespace Halden.Ui.Carousel.Grids;

public sealed class GridCarouselPresenter(IScrollElementsDataSource elementsHolder, SimpleGridElementFactory elementsFactory)
    : CarouselPresenter(elementsHolder, elementsFactory)
{
    public IReadOnlyDictionary<(int Line, int Column), BaseScrollElement> visibleViews { get; } = elementsFactory.VisibleViews;
}
