/*
 * Works out each position from one shared size, so it stores a count and no list of items.
 * UpdateSize, Insert and Remove report their changes, while SetCount and Clear change the count
 * silently, as GridDataSource needs for its lines.
 */
using Quillfen.Stratum.Utils;

namespace Halden.Ui.Carousel.Sources;

/// <summary>Items of one size: when one is measured, all take its size.</summary>
public sealed class CarouselEqualSizeElementsHolder(float estimatedSize, int elementsCount, float spacing) : IUpdatableScrollElementsHolder
{
    float elementSize = estimatedSize;

    public event EventHandler<SizeChangedEventArgs>? OnElementSizeChanged;
    public event EventHandler<ElementsHolderChangedArgs>? OnHolderChanged;

    public int TotalCount { get; private set; } = elementsCount;

    float Pitch => elementSize + spacing;

    public float GetElementSize(int index) => elementSize;
    public float GetElementPosition(int index) => Math.Max(0, Pitch * index);

    public int FindElementOnPosition(float position)
    {
        float index = position / Pitch;
        // With a pitch of 100, position 250 gives 2.5 and so item 2. Positions outside the list go
        // to the first or last item; an empty list, or a pitch of zero, gives 0.
        return float.IsFinite(index) ? Math.Max(0, Math.Min((int)index, TotalCount - 1)) : 0;
    }

    public void UpdateSize(float newSize, int index)
    {
        if (newSize.Approximately(elementSize)) return;
        float oldSize = elementSize;
        elementSize = newSize;
        // Every item has changed, so each gets its own event, after the new size is in force.
        for (int i = 0; i < TotalCount; i++) OnElementSizeChanged?.Invoke(this, new(i, oldSize, newSize));
    }

    public void AddLast() => Insert(TotalCount);
    /// <summary>
    /// On an empty holder this passes -1, but Remove returns before using it.
    /// </summary>
    public void RemoveLast() => Remove(TotalCount - 1);

    public void Insert(int index)
    {
        TotalCount++;
        OnHolderChanged?.Invoke(this, new(index, Pitch, ElementChangeReason.Added));
    }

    public void Remove(int index)
    {
        if (TotalCount == 0) return;
        TotalCount--;
        OnHolderChanged?.Invoke(this, new(index, Pitch, ElementChangeReason.Removed));
    }

    /// <summary>Raises no event.</summary>
    public void SetCount(int elementsCount) => TotalCount = elementsCount;

    public void Clear() => SetCount(0);
}
