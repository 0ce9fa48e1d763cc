/*
 * Passes lookups, events and clearing on to the holder that a subclass supplies, and leaves to the
 * subclass how a measured size is applied. The subclass must keep returning the same holder, or
 * handlers could not be removed again.
 */
namespace Halden.Ui.Carousel.Sources;

/// <summary>Leaves the places of its items to a holder.</summary>
public abstract class SimpleDataSource : IScrollElementsDataSource
{
    public event EventHandler<SizeChangedEventArgs>? OnElementSizeChanged
    {
        add => internalHolder.OnElementSizeChanged += value;
        remove => internalHolder.OnElementSizeChanged -= value;
    }

    public event EventHandler<ElementsHolderChangedArgs>? OnHolderChanged
    {
        add => internalHolder.OnHolderChanged += value;
        remove => internalHolder.OnHolderChanged -= value;
    }

    /// <summary>
    /// Ends at the far edge of the last item, with no spacing after it: one at 220 of size 100
    /// gives 320.
    /// </summary>
    public float totalHolderSize => TotalCount == 0 ? 0 : GetElementPosition(TotalCount - 1) + GetElementSize(TotalCount - 1);
    public int TotalCount => internalHolder.TotalCount;

    protected abstract IScrollElementsHolder internalHolder { get; }

    public float GetElementSize(int index) => internalHolder.GetElementSize(index);
    public float GetElementPosition(int index) => internalHolder.GetElementPosition(index);
    public int FindElementOnPosition(float position) => internalHolder.FindElementOnPosition(position);
    public void Clear() => internalHolder.Clear();

    public abstract void ElementSizeChanged(int index, float newSize);
}
