namespace Halden.Ui.Carousel;

/// <summary>A window that moves along the items of a list. Only the items that it touches have elements.</summary>
public interface IScrollController
{
    event EventHandler<ScrollControllerChangedEventArgs>? OnPositionChanged, OnSizeChanged;

    /// <summary>An item before the window has another size now. Whoever scrolls has to follow, or the list jumps.</summary>
    event EventHandler<ScrollControllerChangedEventArgs>? OnPositionCompensation;

    float Position { get; }
    float WindowSize { get; }

    /// <summary>Does nothing while there are no elements.</summary>
    void SetPosition(float position);

    /// <summary>The first size fills the window.</summary>
    void SetWindowSize(float windowSize);

    /// <summary>Gives all elements back; position and size are 0 again.</summary>
    void Reset();

    IEnumerable<ScrollNode> GetScrollElements();
}

public readonly record struct ScrollControllerChangedEventArgs(float oldValue, float newValue);
