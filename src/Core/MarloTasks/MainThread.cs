namespace Quillfen.Stratum.MarloTasks;

/// <summary>What this library needs of the main thread: its time, and later frames to go on in.</summary>
public static class MainThread
{
    /// <summary>The clock of this thread's context when it has one of its own, else the system's.</summary>
    public static TimeProvider Time => (SynchronizationContext.Current as IHasTime)?.Time ?? TimeProvider.System;

    internal static void Post(SendOrPostCallback call, object state)
    {
        var context = SynchronizationContext.Current ?? throw new InvalidOperationException("Tasks wait on the main thread only.");
        context.Post(call, state);
    }
}
