namespace Halden.Ui.Carousel.Sources;

/// <summary>Where the items of a list lie along its axis, counted from the start of the first.</summary>
public interface IScrollElementsHolder
{
    event EventHandler<SizeChangedEventArgs>? OnElementSizeChanged;
    event EventHandler<ElementsHolderChangedArgs>? OnHolderChanged;

    int TotalCount { get; }

    float GetElementSize(int index);
    float GetElementPosition(int index);

    /// <summary>The item that covers a position, else the nearest; 0 when there are none.</summary>
    int FindElementOnPosition(float position);

    /// <summary>Raises no event.</summary>
    void Clear();
}

public interface IUpdatableScrollElementsHolder : IScrollElementsHolder
{
    void UpdateSize(float newSize, int index);
    void AddLast();
    void RemoveLast();
    void Insert(int index);
    void Remove(int index);
}
