/*
 * The counterpart of UnsafeCompletionSource for a task with a value. Only setting the value is
 * done here; errors and cancellation go through an untyped source around the same task, so both
 * kinds follow the same rules. As there, Create must be used, and copies share their task.
 */
namespace Quillfen.Stratum.MarloTasks;

/// <inheritdoc cref="UnsafeCompletionSource"/>
public readonly struct UnsafeCompletionSource<TResult>
{
    readonly MarloTask<TResult>? controlledTask;

    UnsafeCompletionSource(MarloTask<TResult> task) => controlledTask = task;

    public MarloTask<TResult> ResultTask => controlledTask ?? throw UnsafeCompletionSource.NotInitialized();

    public static UnsafeCompletionSource<TResult> Create() => new(new());

    public static UnsafeCompletionSource<TResult> Create(CancellationToken cancellationToken)
    {
        // The cancelled task is cached for each TResult, so sources created with a cancelled token
        // share it.
        if (cancellationToken.IsCancellationRequested) return new(MarloTasksUtilities.GetCanceledTask<TResult>());
        var source = Create();
        source.ResultTask.CancelWith(cancellationToken);
        return source;
    }

    public void SetValue(TResult value) => ResultTask.SetValue(value);
    public void SetError(Exception ex) => Untyped.SetError(ex);
    public void SetError() => Untyped.SetError();
    public void CancelTask() => Untyped.CancelTask();
    public bool TrySetError(Exception ex) => Untyped.TrySetError(ex);
    public bool TrySetError() => Untyped.TrySetError();
    public bool TryCancelTask() => Untyped.TryCancelTask();

    public bool TrySetValue(TResult value)
    {
        // False means that the task had ended before and the given value was dropped.
        if (ResultTask.Status != MarloTaskStatus.Pending) return false;
        SetValue(value);
        return true;
    }

    /// <summary>
    /// Wraps the same task, not a copy, so what is done through it shows in ResultTask. Reading
    /// ResultTask also makes a default value throw here.
    /// </summary>
    UnsafeCompletionSource Untyped => new(ResultTask);
}
