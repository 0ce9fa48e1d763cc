/*
 * Stores a position and a size for each item, so that a place can be found by halving the list,
 * which needs the items in order of position. UpdateSize, Insert and Remove first shift the items
 * behind the changed one through Move and then raise their event, so handlers read the finished
 * layout.
 */
using Quillfen.Stratum.Utils;

namespace Halden.Ui.Carousel.Sources;

/// <summary>Items of their own sizes. Each has the expected one until it has been shown and measured.</summary>
public sealed class CarouselDynamicSizeElementsHolder : IUpdatableScrollElementsHolder
{
    readonly List<CarouselElement> elements = [];
    readonly float expectedSize, spacing;

    public CarouselDynamicSizeElementsHolder(float expectedSize, int count, float spacing)
    {
        this.expectedSize = expectedSize;
        this.spacing = spacing;
        for (int i = 0; i < count; i++) AddLast();
    }

    public event EventHandler<SizeChangedEventArgs>? OnElementSizeChanged;
    public event EventHandler<ElementsHolderChangedArgs>? OnHolderChanged;

    public int TotalCount => elements.Count;

    public float GetElementSize(int index) => index < TotalCount ? elements[index].Size : 0;
    public float GetElementPosition(int index) => index < TotalCount ? elements[index].Position : 0;
    public int FindElementOnPosition(float position) => CarouselElement.Find(elements, position);

    public void UpdateSize(float newSize, int index)
    {
        // A repeated measurement of nearly the same size ends here, without a shift or an event.
        if (index >= TotalCount || newSize.Approximately(elements[index].Size)) return;
        float oldSize = elements[index].Size;
        elements[index] = elements[index] with { Size = newSize };
        // With an expected size of 100 and a spacing of 10, items start at 0, 110 and 220; once
        // item 0 measures 130, the others move by 30 to 140 and 250.
        Move(index + 1, newSize - oldSize);
        OnElementSizeChanged?.Invoke(this, new(index, oldSize, newSize));
    }

    public void AddLast()
    {
        float position = elements is [.., var last] ? last.Position + last.Size + spacing : 0;
        elements.Add(new(position, expectedSize));
        OnHolderChanged?.Invoke(this, new(TotalCount - 1, expectedSize, ElementChangeReason.Added));
    }

    public void RemoveLast()
    {
        if (TotalCount == 0) return;
        elements.RemoveAt(TotalCount - 1);
        // The count has already dropped, so it equals the index that the removed item had.
        OnHolderChanged?.Invoke(this, new(TotalCount, expectedSize, ElementChangeReason.Removed));
    }

    /// <summary>Only before an item that exists.</summary>
    public void Insert(int index)
    {
        float pitch = expectedSize + spacing;
        // An index equal to the count throws here, before anything has changed; ListDataSource
        // relies on that to take its own item back.
        elements.Insert(index, new(elements[index].Position, expectedSize));
        Move(index + 1, pitch);
        OnHolderChanged?.Invoke(this, new(index, pitch, ElementChangeReason.Added));
    }

    public void Remove(int index)
    {
        if (index >= TotalCount) return;
        float pitch = elements[index].Size + spacing;
        elements.RemoveAt(index);
        // The item that followed the removed one now has its index, so the shift starts there.
        Move(index, -pitch);
        OnHolderChanged?.Invoke(this, new(index, pitch, ElementChangeReason.Removed));
    }

    public void Clear() => elements.Clear();

    void Move(int first, float delta)
    {
        for (int i = first; i < TotalCount; i++) elements[i] = elements[i] with { Position = elements[i].Position + delta };
    }
}
