namespace Quillfen.Stratum.MarloTasks;

/// <summary>Waits for every task, whatever fails meanwhile.</summary>
sealed class WhenAllMarloTask : MarloTask
{
    readonly CancellationStrategy strategy;
    readonly List<Exception> errors = [];
    bool allFailed = true;

    // The constructor counts as one task, so that tasks that have ended already do not complete this one too early.
    int waitingCount = 1;

    internal WhenAllMarloTask(IEnumerable<IMarloTask> tasksCollection, CancellationStrategy strategy)
    {
        ArgumentNullException.ThrowIfNull(tasksCollection);
        this.strategy = strategy;
        foreach (var task in tasksCollection)
        {
            if (task == null) throw new ArgumentException("One of the tasks is null", nameof(tasksCollection));
            waitingCount++;
            task.Done(CompleteSuccess).Fail(CompleteWithError);
        }
        CheckCompletion();
    }

    internal override void Resolve() => throw new InvalidOperationException("ThenAllMarloTask cannot be resolved");

    void CompleteSuccess()
    {
        allFailed = false;
        CheckCompletion();
    }

    void CompleteWithError(Exception error)
    {
        // The second error comes first in the report, the others follow in the order of their arrival.
        errors.Insert(errors.Count == 1 ? 0 : errors.Count, error);
        CheckCompletion();
    }

    void CheckCompletion()
    {
        if (--waitingCount > 0 || Status != MarloTaskStatus.Pending) return;
        if (errors.Count == 0) base.Resolve();
        else if (MayEndCancelled && errors.TrueForAll(static error => error is OperationCanceledException)) Reject(new TaskCanceledException());
        else Reject(new AggregateException(errors));
    }

    bool MayEndCancelled => strategy == CancellationStrategy.PartCancel || (strategy == CancellationStrategy.FullCancel && allFailed);
}
