using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Quillfen.Stratum.MarloTasks;

/// <summary>
/// One operation of the main thread. It ends once, and whoever waits for it goes on inside the call that ends it.
/// Made by async methods, by <see cref="MarloTaskCompletionSource"/> and by <see cref="MarloTasksUtilities"/>.
/// </summary>
[AsyncMethodBuilder(typeof(MarloTaskMethodBuilder))]
public class MarloTask : IMarloTask
{
    // Nearly every task has one waiter, so the first handler needs no list.
    Handler first;
    List<Handler>? others;
    ExceptionDispatchInfo? errorInfo;

    internal MarloTask() { }

    public MarloTaskStatus Status { get; private set; }
    public Exception? Error => errorInfo?.SourceException;

    public IMarloTask Done(Action completeHandler)
    {
        ArgumentNullException.ThrowIfNull(completeHandler);
        Add(new(MarloTaskStatus.Resolved, completeHandler));
        return this;
    }

    public IMarloTask Fail(Action<Exception> errorHandler)
    {
        ArgumentNullException.ThrowIfNull(errorHandler);
        Add(new(MarloTaskStatus.Rejected, errorHandler));
        return this;
    }

    void IMarloTask.Finally(Action continuation) => Finally(continuation);
    internal void Finally(Action continuation) => Add(new(MarloTaskStatus.Pending, continuation));

    public IMarloTask Then(Func<IMarloTask> onResolved)
    {
        ArgumentNullException.ThrowIfNull(onResolved);
        return new ContinuationTaskFromMarloTask(this, onResolved, false);
    }

    public IMarloTask<TResult> Then<TResult>(Func<IMarloTask<TResult>> onResolved)
    {
        ArgumentNullException.ThrowIfNull(onResolved);
        return new ContinuationTaskFromMarloTask<TResult>(this, onResolved, false);
    }

    public IMarloTask Then(Action onResolved)
    {
        ArgumentNullException.ThrowIfNull(onResolved);
        return new ContinuationTaskFromMarloTask(this, () => { onResolved(); return this; }, false);
    }

    public IMarloTask Catch(Func<Exception, IMarloTask> onCatch)
    {
        ArgumentNullException.ThrowIfNull(onCatch);
        return new ContinuationTaskFromMarloTask(this, () => onCatch(Error!), true);
    }

    public IMarloTask Catch(Action<Exception> onCatch)
    {
        ArgumentNullException.ThrowIfNull(onCatch);
        return new ContinuationTaskFromMarloTask(this, () => { onCatch(Error!); return this; }, true);
    }

    public void ThrowIfError() => errorInfo?.Throw();

    /// <summary>Ends a pending task with an error; the operation behind it is not stopped.</summary>
    public virtual void Dispose()
    {
        if (Status == MarloTaskStatus.Pending) Reject(new ObjectDisposedException("Reject Task with dispose"));
    }

    internal virtual void Resolve()
    {
        ValidateStatus();
        Complete(MarloTaskStatus.Resolved);
    }

    internal virtual void Reject() => Reject(new TaskRejectedException("Task rejected without reason submission"));

    internal virtual void Reject(Exception ex)
    {
        ArgumentNullException.ThrowIfNull(ex);
        ValidateStatus();
        errorInfo = ExceptionDispatchInfo.Capture(ex);
        Complete(MarloTaskStatus.Rejected);
    }

    internal void TryCancel()
    {
        if (Status == MarloTaskStatus.Pending) Reject(new TaskCanceledException());
    }

    /// <summary>Cancels the task with the token, which forgets the task as soon as it has ended.</summary>
    internal void CancelWith(CancellationToken token)
    {
        if (!token.CanBeCanceled) return;
        var registration = token.Register(static task => ((MarloTask)task!).TryCancel(), this);
        Finally(() => registration.Unregister());
    }

    private protected void ValidateStatus()
    {
        if (Status != MarloTaskStatus.Pending)
            throw new InvalidOperationException($"Expect Task state: {MarloTaskStatus.Pending} but was: {Status}");
    }

    void Add(Handler handler)
    {
        if (Status != MarloTaskStatus.Pending) handler.Run(this);
        else if (first.Callback == null) first = handler;
        else
        {
            others ??= [];
            others.Add(handler);
        }
    }

    void Complete(MarloTaskStatus status)
    {
        Status = status;
        var one = first;
        var more = others;
        first = default;
        others = null;
        if (one.Callback == null) return;
        one.Run(this);
        if (more == null) return;
        foreach (var handler in more) handler.Run(this);
    }

    /// <param name="Status">The end that the callback waits for; Pending stands for any.</param>
    readonly record struct Handler(MarloTaskStatus Status, Delegate Callback)
    {
        public void Run(MarloTask task)
        {
            if (Status != MarloTaskStatus.Pending && Status != task.Status) return;
            if (Callback is Action action) action();
            else ((Action<Exception>)Callback)(task.Error!);
        }
    }
}
