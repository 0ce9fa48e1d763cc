/*
 * Adds a value to the base task, which keeps the status, the error and the handlers. SetValue
 * stores the value and then lets the base class resolve, so handlers find the value in place.
 * Done, Then and Catch wrap the caller's typed function in one without parameters, which reads the
 * value or the error only when it runs. The attribute lets async methods return this type.
 */
using System.Runtime.CompilerServices;

namespace Quillfen.Stratum.MarloTasks;

/// <summary>A <see cref="MarloTask"/> that ends with a value.</summary>
[AsyncMethodBuilder(typeof(MarloTaskMethodBuilder<>))]
public class MarloTask<TResult> : MarloTask, IMarloTask<TResult>
{
    /// <summary>
    /// Holds a meaningful value only after SetValue; until then it is the default of the type,
    /// which is why Result checks the status first.
    /// </summary>
    TResult result = default!;

    internal MarloTask() { }

    public TResult Result
    {
        get
        {
            // A rejected task throws its own error here, so the exception below is left for a task
            // that is still pending.
            ThrowIfError();
            return Status == MarloTaskStatus.Resolved ? result : throw new InvalidOperationException("Cannot get result in pending status");
        }
    }

    public IMarloTask<TResult> FailResult(Action<Exception> errorhandler)
    {
        ArgumentNullException.ThrowIfNull(errorhandler);
        Fail(errorhandler);
        return this;
    }

    public IMarloTask<TResult> Done(Action<TResult> completeHandler)
    {
        ArgumentNullException.ThrowIfNull(completeHandler);
        // The lambda reads the field when it is called, not when it is attached, so a handler may
        // be added before the value exists.
        Done(() => completeHandler(result));
        return this;
    }

    public IMarloTask Then(Func<TResult, IMarloTask> onResolved)
    {
        ArgumentNullException.ThrowIfNull(onResolved);
        return new ContinuationTaskFromMarloTask(this, () => onResolved(result), false);
    }

    public IMarloTask<TResult> Then(Func<TResult, IMarloTask<TResult>> onResolved)
    {
        ArgumentNullException.ThrowIfNull(onResolved);
        return new ContinuationTaskFromMarloTask<TResult>(this, () => onResolved(result), false);
    }

    public IMarloTask<TResult> ThenResult(Action<TResult> onResolved)
    {
        ArgumentNullException.ThrowIfNull(onResolved);
        // Returning this task makes the new one end with the same value, after the handler has
        // run.
        return new ContinuationTaskFromMarloTask<TResult>(this, () => { onResolved(result); return this; }, false);
    }

    public IMarloTask<TNewResult> Then<TNewResult>(Func<TResult, IMarloTask<TNewResult>> onResolved)
    {
        ArgumentNullException.ThrowIfNull(onResolved);
        return new ContinuationTaskFromMarloTask<TNewResult>(this, () => onResolved(result), false);
    }

    public IMarloTask<TResult> Catch(Func<Exception, IMarloTask<TResult>> onCatch)
    {
        ArgumentNullException.ThrowIfNull(onCatch);
        // The last argument, true, selects continuation after a failure, so Error is set by the
        // time the function runs.
        return new ContinuationTaskFromMarloTask<TResult>(this, () => onCatch(Error!), true);
    }

    public IMarloTask<TResult> CatchResult(Action<Exception> onCatch)
    {
        ArgumentNullException.ThrowIfNull(onCatch);
        // The function hands back this rejected task and not a replacement, so use Catch to go on
        // with another value.
        return new ContinuationTaskFromMarloTask<TResult>(this, () => { onCatch(Error!); return this; }, true);
    }

    /// <summary>
    /// A resolve without a value ends the task with the default of TResult, and goes through
    /// SetValue so that overrides of it take part.
    /// </summary>
    internal override void Resolve() => SetValue(default!);

    internal virtual void SetValue(TResult value)
    {
        // The check stands before the assignment, so that a refused second call can't overwrite
        // the first value.
        ValidateStatus();
        result = value;
        // This must be the base method: the override above calls SetValue and would recurse
        // without end.
        base.Resolve();
    }
}
