/*
 * Keeps an ascending chain of elements for the items from startIndex to endIndex, which the holder
 * finds from Position and WindowSize. SetPosition moves the start; UpdateChain then finds the end,
 * gives back what fell out, places what stays and starts Fill if an item has no element. Fill
 * awaits one element at a time and reads the range again after each, so scrolling during a wait
 * needs no second Fill. A size change reported by the holder either updates the chain or shifts
 * Position.
 */
using Engine;
using Halden.Ui.Carousel.Sources;
using Quillfen.Stratum.Utils;

namespace Halden.Ui.Carousel;

/// <inheritdoc cref="IScrollController"/>
/// <remarks>
/// The range of items changes at once, and the chain of elements follows it. Missing elements are asked for one at a
/// time, and one that is no longer wanted when it arrives goes back.
/// </remarks>
public sealed class ScrollController : IScrollController
{
    const float startTolerance = .1f;

    readonly IScrollElementsHolder elementsHolder;
    readonly IScrollElementFactory elementsFactory;
    /// <summary>
    /// A head without an item: its value is default and has no element, so walks begin at NextNode
    /// and GetScrollElements skips it.
    /// </summary>
    readonly FluentNode<ScrollNode> startNode = new(default);
    /// <summary>
    /// Both ends are inclusive, so 0 and -1 make an empty range with a count of 0, and 2 to 5
    /// counts 4.
    /// </summary>
    int startIndex, endIndex = -1, resets;
    bool isFilling, isRangeStale;

    public ScrollController(IScrollElementsHolder elementsHolder, IScrollElementFactory elementsFactory)
    {
        this.elementsHolder = elementsHolder.CheckArgumentForNull(nameof(elementsHolder));
        this.elementsFactory = elementsFactory.CheckArgumentForNull(nameof(elementsFactory));
        elementsHolder.OnElementSizeChanged += ChangeElement;
        elementsHolder.OnHolderChanged += HandleHolderChanged;
    }

    public event EventHandler<ScrollControllerChangedEventArgs>? OnPositionChanged, OnSizeChanged, OnPositionCompensation;

    public float Position { get; private set; }
    public float WindowSize { get; private set; }
    public bool HasElements => endIndex >= 0;
    public int ElementsCount => endIndex - startIndex + 1;

    public void SetPosition(float position)
    {
        if (!HasElements || (position.Approximately(Position) && !isRangeStale)) return;
        float old = Position;
        Position = position;
        isRangeStale = false;
        // The start has to be set before UpdateChain, which computes only the end and then drops
        // the nodes outside both.
        startIndex = elementsHolder.FindElementOnPosition(position);
        UpdateChain();
        if (!position.Approximately(old)) OnPositionChanged?.Invoke(this, new(old, position));
    }

    public void SetWindowSize(float windowSize)
    {
        if (windowSize < 0) throw new ArgumentOutOfRangeException(nameof(windowSize), "Cannot be less then zero");
        if (windowSize.Approximately(WindowSize)) return;
        float old = WindowSize;
        WindowSize = windowSize;
        if (elementsHolder.TotalCount > 0) UpdateChain();
        OnSizeChanged?.Invoke(this, new(old, windowSize));
    }

    public void Reset()
    {
        // An element still being created is not in the chain yet. The raised count makes Fill give
        // it back, even if its index is in range again by then.
        resets++;
        startNode.RemoveSafe(int.MaxValue, RemoveScrollComponent);
        ClearIndex();
        Position = 0;
        WindowSize = 0;
    }

    public IEnumerable<ScrollNode> GetScrollElements() => startNode.GetElementsStartsFromThis().Skip(1);

    public void ClearIndex()
    {
        startIndex = 0;
        endIndex = -1;
    }

    /// <summary>From the start of the window.</summary>
    public float GetElementPosition(int index) => elementsHolder.GetElementPosition(index) - Position;

    public bool NearStartPosition(int index) => Math.Abs(GetElementPosition(index)) <= startTolerance;

    /// <summary>Moves the window's start alone; the elements follow with the next <see cref="SetPosition"/>.</summary>
    public void UpdatePosition(float delta)
    {
        float old = Position;
        Position += delta;
        isRangeStale = true;
        OnPositionChanged?.Invoke(this, new(old, Position));
    }

    public void RemoveScrollComponent(ScrollNode node) => elementsFactory.DisposeElement(node.ScrollElement);
    public void UpdateScrollComponent(ScrollNode node) => node.ScrollElement.Position = GetElementPosition(node.Index);

    void ChangeElement(object? sender, SizeChangedEventArgs change)
    {
        // In an empty range endIndex is -1, so every valid index leaves here.
        if (change.Index > endIndex) return;
        if (change.Index > startIndex)
        {
            UpdateChain();
            return;
        }
        if (!NearStartPosition(change.Index)) OnPositionCompensation?.Invoke(this, new(change.OldSize, change.NewSize));
        // An item at or before the window's start pushes what follows, so Position takes the same
        // delta: 500 becomes 530 for a delta of 30. The check above must come first, as it reads
        // the old Position.
        UpdatePosition(change.Delta);
    }

    void HandleHolderChanged(object? sender, ElementsHolderChangedArgs change)
    {
        if (!Enum.IsDefined(change.Reason)) throw new ArgumentOutOfRangeException(nameof(change));
        if (change.Index > startIndex || NearStartPosition(change.Index)) return;
        // An item at the very end moves no other. So a list that is filled anew, item by item, stays where it is.
        bool isLast = change.Index == elementsHolder.TotalCount - 1;
        // The sizes tell the direction: for an item of 80, a removal sends 80 and 0, an insertion
        // 0 and 80. The range and the chain are not touched here.
        if (change.Reason == ElementChangeReason.Removed) OnPositionCompensation?.Invoke(this, new(change.ElementSize, 0));
        else if (!isLast) OnPositionCompensation?.Invoke(this, new(0, change.ElementSize));
    }

    bool IsInRange(int index) => index >= startIndex && index <= endIndex;

    /// <summary>Elements go back before new ones are asked for, so that a pool can hand the same out again.</summary>
    void UpdateChain()
    {
        endIndex = elementsHolder.FindElementOnPosition(Position + WindowSize);
        var node = startNode;
        while (node.NextNode is { } next)
        {
            if (IsInRange(next.Value.Index))
            {
                UpdateScrollComponent(next.Value);
                node = next;
                continue;
            }
            // The walk stays on this node after a removal, since its next node is now another one
            // that has to be checked.
            node.Remove(1);
            RemoveScrollComponent(next.Value);
        }
        if (!isFilling && FindMissing() != null) Fill().Forget();
    }

    async Task Fill()
    {
        // Set before the first await, so an UpdateChain during the wait starts no second Fill that
        // would ask for the same item. The finally clears it even when creation throws, or no
        // later call could fill again.
        isFilling = true;
        try
        {
            while (FindMissing() is { } index)
            {
                int resetsBefore = resets;
                var node = new ScrollNode(index, await elementsFactory.CreateElement(index));
                // The window may have moved or been reset during the await, so the index is
                // checked again before linking.
                if (resets == resetsBefore && IsInRange(index)) Link(node);
                else RemoveScrollComponent(node);
            }
        }
        finally
        {
            isFilling = false;
        }
    }

    int? FindMissing()
    {
        // Counts up while the chain has no gap. With a range of 3 to 6 and nodes 3, 4 and 6, it
        // stops at 5 and returns that; with all four it reaches 7 and returns null.
        int index = startIndex;
        for (var node = startNode.NextNode; node?.Value.Index == index; node = node.NextNode) index++;
        return index <= endIndex ? index : null;
    }

    void Link(ScrollNode node)
    {
        // Finds the last node with a lower index, because FindMissing relies on ascending order,
        // while scrolling back asks for items that belong in front.
        var before = startNode;
        while (before.NextNode is { } next && next.Value.Index < node.Index) before = next;
        before.Add(node);
        UpdateScrollComponent(node);
    }
}
