/*
 * Adds a value to the chaining that an inner ContinuationTaskFromMarloTask does. The inner task
 * runs the callback, which also stores the task it returns, and this one copies the inner end: an
 * error through Reject, a success through base.SetValue. The own overrides of Resolve and SetValue
 * throw, so nobody else can complete it.
 */
namespace Quillfen.Stratum.MarloTasks;

/// <summary>A continuation that ends with the value of the task that it waited for last.</summary>
sealed class ContinuationTaskFromMarloTask<TResult> : MarloTask<TResult>
{
    readonly IMarloTask combinedTask;
    IMarloTask<TResult>? continuationTask;

    internal ContinuationTaskFromMarloTask(IMarloTask currentTask, Func<IMarloTask<TResult>> continuationTaskCallback, bool fromReject)
    {
        combinedTask = Combine(currentTask, continuationTaskCallback, fromReject);
        combinedTask.Fail(Reject).Done(() => base.SetValue(continuationTask!.Result));
    }

    /// <summary>A catch passes the value of a successful source on.</summary>
    internal ContinuationTaskFromMarloTask(IMarloTask<TResult> currentTask, Func<IMarloTask<TResult>> continuationTaskCallback, bool fromReject)
    {
        combinedTask = Combine(currentTask, continuationTaskCallback, fromReject);
        // A null continuationTask means that the callback never ran: a catch on a source that
        // succeeded with 5 ends with 5.
        combinedTask.Fail(Reject).Done(() => base.SetValue((continuationTask ?? currentTask).Result));
    }

    /// <summary>
    /// Rejects the inner task if it is pending, and its Fail handler then rejects this one.
    /// </summary>
    public override void Dispose() => combinedTask.Dispose();

    internal override void Resolve() => throw new InvalidOperationException("Impossible to resolve continuation task");
    internal override void SetValue(TResult value) => throw new InvalidOperationException("Impossible to set value for continuation task");

    ContinuationTaskFromMarloTask Combine(IMarloTask currentTask, Func<IMarloTask<TResult>> continuationTaskCallback, bool fromReject)
    {
        ArgumentNullException.ThrowIfNull(currentTask);
        ArgumentNullException.ThrowIfNull(continuationTaskCallback);
        return new(currentTask, () => continuationTask = continuationTaskCallback(), fromReject);
    }
}
