namespace Halden.Ui.Carousel;

/// <summary>A link of a chain that is walked from its start. The safe forms stop at its end, where the others fail.</summary>
public sealed class FluentNode<T>(T value)
{
    public T Value => value;
    public FluentNode<T>? NextNode { get; private set; }

    /// <summary>Links a node right behind this one, and returns it.</summary>
    public FluentNode<T> Add(T value)
    {
        NextNode = new(value) { NextNode = NextNode };
        return NextNode;
    }

    /// <summary>Returns the last node that was added, or this one.</summary>
    public FluentNode<T> AddRange(IEnumerable<T> values) => values.Aggregate(this, (last, value) => last.Add(value));

    public FluentNode<T> Skip(int count) => Skip(count, isStrict: true);
    public FluentNode<T> SkipSafe(int count) => Skip(count, isStrict: false);

    /// <summary>Visits nodes from this one on. Returns the next node; with stay or at the chain's end, the last visited.</summary>
    public FluentNode<T> Iterate(int count, Action<T> action, bool stay = false) => Iterate(count, action, stay, isStrict: true);
    public FluentNode<T> IterateSafe(int count, Action<T> action, bool stay = false) => Iterate(count, action, stay, isStrict: false);

    /// <summary>Unlinks nodes behind this one, and returns this one.</summary>
    public FluentNode<T> Remove(int count, Action<T>? removeAction = null) => Remove(count, removeAction, isStrict: true);
    public FluentNode<T> RemoveSafe(int count, Action<T>? removeAction = null) => Remove(count, removeAction, isStrict: false);

    /// <summary>The chain ends here from now on.</summary>
    public void RemoveConnection() => NextNode = null;

    public IEnumerable<T> GetElementsStartsFromThis()
    {
        for (var node = this; node != null; node = node.NextNode) yield return node.Value;
    }

    FluentNode<T> Skip(int count, bool isStrict)
    {
        CheckCount(count);
        var node = this;
        int done = 0;
        for (; done < count && node.NextNode != null; done++) node = node.NextNode;
        if (isStrict) CheckEnough("skip", count, done);
        return node;
    }

    FluentNode<T> Iterate(int count, Action<T> action, bool stay, bool isStrict)
    {
        CheckCount(count);
        ArgumentNullException.ThrowIfNull(action);
        FluentNode<T>? last = this, next = this;
        int done = 0;
        for (; done < count && next != null; done++)
        {
            last = next;
            action(last.Value);
            next = last.NextNode;
        }
        if (isStrict) CheckEnough("iterate", count, done);
        return stay ? last : next ?? last;
    }

    FluentNode<T> Remove(int count, Action<T>? removeAction, bool isStrict)
    {
        CheckCount(count);
        int done = 0;
        for (; done < count && NextNode is { } removed; done++)
        {
            NextNode = removed.NextNode;
            removeAction?.Invoke(removed.Value);
        }
        if (isStrict) CheckEnough("remove", count, done);
        return this;
    }

    static void CheckCount(int count)
    {
        if (count < 0) throw new ArgumentOutOfRangeException(nameof(count), "Must be >= 0");
    }

    static void CheckEnough(string verb, int count, int done)
    {
        if (done < count) throw new ArgumentOutOfRangeException(nameof(count), $"Not enough elements to {verb}. Expect: {count} real: {done}");
    }
}
