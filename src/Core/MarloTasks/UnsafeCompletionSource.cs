/*
 * Lets its holder complete, fail or cancel a task that others wait for. The struct holds only a
 * reference to the task, and the state lives there, so copying it is cheap and harmless to the
 * outcome. Start with Create, because a default value has no task and throws on use. The Set
 * methods leave the check of the state to the task, while the Try methods look first and return
 * false if it has ended.
 */
using System.Runtime.CompilerServices;

namespace Quillfen.Stratum.MarloTasks;

/// <summary>A completion source that is no object of its own: all copies control the same task.</summary>
public readonly struct UnsafeCompletionSource : IEquatable<UnsafeCompletionSource>
{
    /// <summary>
    /// Null only in a default value of the struct, which bypasses the constructor.
    /// </summary>
    readonly MarloTask? controlledTask;

    internal UnsafeCompletionSource(MarloTask task) => controlledTask = task;

    public MarloTask Task => controlledTask ?? throw NotInitialized();

    public static UnsafeCompletionSource Create() => new(new());

    public static UnsafeCompletionSource Create(CancellationToken cancellationToken)
    {
        // All sources made this way control the one shared cancelled task, so they are equal to
        // each other and their Try methods return false.
        if (cancellationToken.IsCancellationRequested) return new(MarloTasksUtilities.CanceledTask);
        var source = Create();
        source.Task.CancelWith(cancellationToken);
        return source;
    }

    public void Resolve() => Task.Resolve();
    public void SetError(Exception ex) => Task.Reject(ex);
    public void SetError() => Task.Reject();
    /// <summary>
    /// The error is an OperationCanceledException by inheritance, so WaitAll and RethrowError treat
    /// it as a cancellation.
    /// </summary>
    public void CancelTask() => Task.Reject(new TaskCanceledException());

    public bool TryResolve()
    {
        // On a default value this throws instead of returning false, because the Task property is
        // read first.
        if (Task.Status != MarloTaskStatus.Pending) return false;
        Resolve();
        return true;
    }

    public bool TrySetError(Exception ex)
    {
        if (Task.Status != MarloTaskStatus.Pending) return false;
        SetError(ex);
        return true;
    }

    public bool TrySetError()
    {
        if (Task.Status != MarloTaskStatus.Pending) return false;
        SetError();
        return true;
    }

    public bool TryCancelTask()
    {
        if (Task.Status != MarloTaskStatus.Pending) return false;
        CancelTask();
        return true;
    }

    public bool Equals(UnsafeCompletionSource other) => controlledTask == other.controlledTask;
    public override bool Equals(object? obj) => obj is UnsafeCompletionSource other && Equals(other);
    /// <summary>
    /// The hash comes from the identity of the task, so copies agree; a default value gives 0.
    /// </summary>
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(controlledTask);

    internal static InvalidOperationException NotInitialized() =>
        new("UnsafeCompletionSource is not initialized. You should call UnsafeCompletionSource.Create to construct it");
}
