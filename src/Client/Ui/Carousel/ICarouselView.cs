using Engine;

namespace Halden.Ui.Carousel;

/// <summary>What scrolls a carousel. Positions and sizes count along its axis, from its first item.</summary>
public interface ICarouselView
{
    event Action<ICarouselView, float>? onScrollPositionChanged, onScrollWindowSizeChanged;
    event Action<ICarouselView, int, float>? onElementSizeChanged;
    event Action<ICarouselView>? onUpdate;

    /// <summary>The elements stand below it. It does not move: they do.</summary>
    SceneObject ItemsRoot { get; }
    float NormalizedScrollPosition { get; }
    bool IsHorizontal { get; }
    int DirectionValue { get; }

    void SetContentSize(float size);

    /// <summary>Goes back to the start; the handler runs once, after the scroll view's next change.</summary>
    void ResetCarouselView(Action? completionHandler);

    void OnElementSizeChanged(int index, float newSize);

    /// <summary>Scrolls on by as much as the items before the window have grown, so that what is seen stays put.</summary>
    void CompensateScrollPosition(float delta);

    void SetScrollPosition(float position);
}

/// <summary>A reverse list begins at the bottom, or at the right.</summary>
public enum Direction { Normal = 1, Reverse = -1 }
