namespace Halden.Ui.Carousel.Sources;

/// <summary>Data with the places of its items. A change shows after the presenter's <c>ReloadData</c>.</summary>
public interface IScrollElementsDataSource : IScrollElementsHolder
{
    float totalHolderSize { get; }

    /// <summary>An element has measured itself.</summary>
    void ElementSizeChanged(int index, float newSize);
}

/// <summary>Its items are lines of cells.</summary>
public interface IGridDataSource : IScrollElementsDataSource
{
    void SetMaxColumnsCount(int maxColumns);
    bool HasData(int row, int column);
}
