/*
 * Carries what holders tell their listeners about an item that was resized, added or removed.
 */
namespace Halden.Ui.Carousel.Sources;

public readonly record struct SizeChangedEventArgs(int Index, float OldSize, float NewSize)
{
    /// <summary>
    /// Checked while the value is built, so a negative index throws before any handler is called.
    /// </summary>
    public int Index { get; } = Index >= 0 ? Index : throw new ArgumentOutOfRangeException("index", "Cannot be less then zero");
    public float Delta => NewSize - OldSize;
}

/// <param name="ElementSize">How far the items behind it have moved.</param>
public readonly record struct ElementsHolderChangedArgs(int Index, float ElementSize, ElementChangeReason Reason);

public enum ElementChangeReason { Added, Removed }
