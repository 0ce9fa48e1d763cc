namespace Engine;

/// <summary>Objects that wait for their next use. Each thread may play a game of its own, so each has its own.</summary>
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
