namespace Engine;

/// <summary>Walks the rectangles that take part in a layout, those of active children that are not free, and leaves no garbage.</summary>
struct LayoutMembers(List<SceneObject> children)
{
    int index = -1;

    public readonly RectTransform Current => children[index].Rect;

    public readonly int Count
    {
        get
        {
            int count = 0;
            foreach (var _ in this) count++;
            return count;
        }
    }

    public readonly LayoutMembers GetEnumerator() => new(children);

    /// <summary>The largest wish along an axis; 0 without members.</summary>
    public readonly float LargestWish(int axis)
    {
        float largest = 0;
        foreach (var member in this) largest = Math.Max(largest, member.Wish(axis));
        return largest;
    }

    public bool MoveNext()
    {
        do index++;
        while (index < children.Count && children[index] is { Active: false } or { Rect.IsFree: true });
        return index < children.Count;
    }
}
