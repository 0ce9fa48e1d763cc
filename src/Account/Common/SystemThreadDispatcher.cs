namespace Quillfen.Kinlay.Common;

public interface IThreadDispatcher
{
    void Enqueue(Action<object?> action, object? state);
}

/// <summary>Brings what happens on other threads back to the one that made this.</summary>
public sealed class SystemThreadDispatcher(SynchronizationContext? context = null) : IThreadDispatcher
{
    readonly SynchronizationContext context = context ?? SynchronizationContext.Current ?? throw new InvalidOperationException("This thread takes no work.");

    public void Enqueue(Action<object?> action, object? state) => context.Post(action.Invoke, state);
}
