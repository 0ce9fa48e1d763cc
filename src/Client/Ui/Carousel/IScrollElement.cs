namespace Halden.Ui.Carousel;

/// <summary>What shows one item of a carousel.</summary>
public interface IScrollElement
{
    /// <summary>From the start of the window, along the axis.</summary>
    float Position { get; set; }
}

public interface IScrollElementFactory
{
    ValueTask<IScrollElement> CreateElement(int index);
    void DisposeElement(IScrollElement element);
}
