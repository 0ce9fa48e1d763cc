namespace Engine;

/// <summary>Unused objects that are kept for their next use. Each thread has its own, since in tests each may run a game.</summary>
static class Spares<T> where T : new()
{
    [ThreadStatic]
    static Stack<T>? spares;

    public static T Take() => spares?.Count > 0 ? spares.Pop() : new();

    public static void Return(T item)
    {
        spares ??= [];
        spares.Push(item);
    }
}
