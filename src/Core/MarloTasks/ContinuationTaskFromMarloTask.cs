/*
 * Chains two tasks into one, for both Then and Catch. The state moves from the first wait to the
 * second and then to Completed, and the same two handlers serve both waits. If the first task ends
 * the way the callback is not meant for, the callback is skipped and that end becomes this task's
 * own.
 */
namespace Quillfen.Stratum.MarloTasks;

/// <summary>Waits for a task, then for the one that the callback returns, and ends as the last of them did.</summary>
sealed class ContinuationTaskFromMarloTask : MarloTask
{
    readonly bool fromCatch;
    readonly Func<IMarloTask> nextAction;
    ContinuationTaskState state;

    /// <param name="fromCatch">Whether the callback follows a failure instead of a success.</param>
    internal ContinuationTaskFromMarloTask(IMarloTask currentMarloTask, Func<IMarloTask> nextAction, bool fromCatch)
    {
        ArgumentNullException.ThrowIfNull(currentMarloTask);
        ArgumentNullException.ThrowIfNull(nextAction);
        this.fromCatch = fromCatch;
        this.nextAction = nextAction;
        // Comes last because a task that has already ended runs the handlers at once, inside this
        // constructor.
        WaitFor(currentMarloTask);
    }

    public override void Dispose()
    {
        state = ContinuationTaskState.Completed;
        base.Dispose();
    }

    internal override void Resolve() => throw new InvalidOperationException("Impossible to resolve continuation task");

    void WaitFor(IMarloTask task) => task.Done(HandleTaskCompleted).Fail(HandleTaskFailed);

    void HandleTaskCompleted()
    {
        CheckWaitingState();
        if (state == ContinuationTaskState.WaitFirstComplete && !fromCatch)
        {
            InitNextTask();
            return;
        }
        // Reached when the second task succeeds, or when a catch had nothing to catch.
        state = ContinuationTaskState.Completed;
        base.Resolve();
    }

    void HandleTaskFailed(Exception error)
    {
        CheckWaitingState();
        if (state == ContinuationTaskState.WaitFirstComplete && fromCatch) InitNextTask();
        else End(error);
    }

    void InitNextTask()
    {
        try
        {
            var next = nextAction() ?? throw new NullReferenceException("Continuation callback returns null task!");
            // Set before waiting: a finished task calls back at once, and in the first state that
            // would run the callback again.
            state = ContinuationTaskState.WaitSecondComplete;
            WaitFor(next);
        }
        catch (Exception error) when (Status == MarloTaskStatus.Pending)
        {
            End(error);
        }
    }

    void End(Exception error)
    {
        // Changes first, because Reject runs the waiting handlers before it returns.
        state = ContinuationTaskState.Completed;
        Reject(error);
    }

    void CheckWaitingState()
    {
        if (state == ContinuationTaskState.Completed) throw new InvalidOperationException($"Cannot perform operation in {Status} status");
    }
}
