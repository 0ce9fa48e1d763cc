namespace Halden.Ui.Carousel.Sources;

/// <summary>One item of the carousel for each of the list.</summary>
/// <param name="items">Is used itself. The holder has as many items.</param>
public sealed class ListDataSource<T>(List<T> items, IUpdatableScrollElementsHolder elementsHolder) : SimpleDataSource
{
    public ListDataSource(IUpdatableScrollElementsHolder elementsHolder) : this([], elementsHolder) { }

    public IReadOnlyList<T> data => items;

    protected override IScrollElementsHolder internalHolder => elementsHolder;

    public T GetData(int index) => items[index];
    public bool HasData(int index) => index < items.Count && items[index] != null;

    /// <summary>Where the holder refuses the place, the list stays as it was.</summary>
    public void InsertData(T item, int index)
    {
        items.Insert(index, item);
        try
        {
            elementsHolder.Insert(index);
        }
        catch (ArgumentOutOfRangeException)
        {
            items.RemoveAt(index);
            throw;
        }
    }

    public void AddLast(T item)
    {
        items.Add(item);
        elementsHolder.AddLast();
    }

    public void RemoveData(int index)
    {
        if (index >= items.Count) return;
        items.RemoveAt(index);
        elementsHolder.Remove(index);
    }

    public void RemoveLast()
    {
        if (items.Count == 0) return;
        items.RemoveAt(items.Count - 1);
        elementsHolder.RemoveLast();
    }

    public void UpdateData(IEnumerable<T> newData)
    {
        T[] added = [.. newData]; // newData may be a query over the items, which are cleared next.
        items.Clear();
        elementsHolder.Clear();
        foreach (var item in added) AddLast(item);
    }

    public override void ElementSizeChanged(int index, float newSize) => elementsHolder.UpdateSize(newSize, index);
}
