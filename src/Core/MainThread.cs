namespace Quillfen.Stratum;

/// <summary>What the libraries know of the thread that they run on.</summary>
public static class MainThread
{
    static IMainThread? Current => SynchronizationContext.Current as IMainThread;

    public static TimeProvider Time => Current?.Time ?? TimeProvider.System;
    public static int Frame => Current?.Frame ?? 0;

    internal static void Post(SendOrPostCallback call, object state)
    {
        var context = SynchronizationContext.Current ?? throw new InvalidOperationException("Tasks wait on the main thread only.");
        context.Post(call, state);
    }
}
