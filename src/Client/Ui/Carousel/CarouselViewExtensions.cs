using System.Numerics;
using Engine;

namespace Halden.Ui.Carousel;

static class CarouselViewExtensions
{
    /// <summary>Hangs a rectangle on the edge at which the list begins. Across, it fills the view unless it has a size of its own.</summary>
    public static void AnchorAtStart(this ICarouselView view, RectTransform rect)
    {
        int along = view.IsHorizontal ? 0 : 1, across = 1 - along;
        bool beginsLow = view.IsHorizontal == (view.DirectionValue > 0);
        var start = new Vector2(.5f).WithElement(along, beginsLow ? 0 : 1);
        bool fills = rect.Preferred[across] < 0;
        rect.Pivot = start;
        rect.AnchorMin = fills ? start.WithElement(across, 0) : start;
        rect.AnchorMax = fills ? start.WithElement(across, 1) : start;
    }
}
