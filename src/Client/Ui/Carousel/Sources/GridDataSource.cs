/*
 * Maps a flat list to rows and columns, and keeps a holder that knows only the number of lines and
 * their common height. Each change to the data or the columns ends in UpdateHolderCount, which
 * sets the line count without an event. A measured line height goes to the holder, which applies
 * it to all lines and does raise events.
 */
namespace Halden.Ui.Carousel.Sources;

/// <summary>Lays a list out in lines of equal height; the carousel's items are the lines.</summary>
public sealed class GridDataSource<T> : SimpleDataSource, IGridDataSource
{
    readonly CarouselEqualSizeElementsHolder elementsHolder;
    List<T> data;
    int columns;

    /// <param name="data">Is used itself.</param>
    public GridDataSource(List<T> data, float estimatedLineHeight, int maxColumnsCount)
    {
        this.data = data;
        elementsHolder = new(estimatedLineHeight, 0, spacing: 0);
        // Comes last, as it counts lines from the data and writes the result to the holder.
        SetMaxColumnsCount(maxColumnsCount);
    }

    public GridDataSource(float estimatedLineHeight, int maxColumnsCount) : this([], estimatedLineHeight, maxColumnsCount) { }

    public IReadOnlyList<T> rawData => data;
    /// <summary>
    /// Rounds up, so a partly filled line counts: 7 items in 3 columns give (7 + 2) / 3 = 3 lines.
    /// </summary>
    public int linesCount => (data.Count + columns - 1) / columns;

    protected override IScrollElementsHolder internalHolder => elementsHolder;

    public int GetCarouselLineIndex(int rawDataIndex) => rawDataIndex / columns;
    /// <summary>
    /// With 7 items in 3 columns, row 2 has data only in column 0, index 6. The column must be
    /// below the column count, or the index runs into the next line.
    /// </summary>
    public bool HasData(int row, int column) => column + row * columns < data.Count;
    public T GetData(int row, int column) => data[column + row * columns];

    public void UpdateHolderCount() => elementsHolder.SetCount(linesCount);

    public void SetMaxColumnsCount(int maxColumns)
    {
        // Zero would make the line count divide by zero, so it is refused before the old value is
        // lost.
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(maxColumns);
        columns = maxColumns;
        UpdateHolderCount();
    }

    public void InsertData(T item, int index)
    {
        data.Insert(index, item);
        UpdateHolderCount();
    }

    public void RemoveData(int index)
    {
        if (index >= data.Count) return;
        data.RemoveAt(index);
        UpdateHolderCount();
    }

    public void AddLast(T item) => InsertData(item, data.Count);

    public void RemoveLast()
    {
        if (data.Count > 0) RemoveData(data.Count - 1);
    }

    /// <param name="newData">Is used itself.</param>
    public void UpdateData(List<T> newData)
    {
        data = newData;
        UpdateHolderCount();
    }

    public override void ElementSizeChanged(int index, float newSize) => elementsHolder.UpdateSize(newSize, index);
}
