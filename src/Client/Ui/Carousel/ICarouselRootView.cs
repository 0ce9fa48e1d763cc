using Halden.Ui.Dialogs;

namespace Halden.Ui.Carousel;

/// <summary>A window with a carousel in it.</summary>
public interface ICarouselRootView
{
    ScrollRectCarouselView carouselView { get; }
    GUIDialog carouselRootView { get; }
}
