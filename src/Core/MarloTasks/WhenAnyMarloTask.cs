/*
 * Waits for the first of several tasks. The constructor attaches handlers to each; the first to
 * run ends this task and the later ones find it no longer pending. A success gives the task that
 * ended, a failure only its error. With an empty collection no handler exists, so the task stays
 * pending.
 */
namespace Quillfen.Stratum.MarloTasks;

/// <summary>Ends with the first task that ends, be it a success or a failure.</summary>
sealed class WhenAnyMarloTask : MarloTask<IMarloTask>
{
    internal WhenAnyMarloTask(IEnumerable<IMarloTask> tasks)
    {
        ArgumentNullException.ThrowIfNull(tasks);
        foreach (var task in tasks)
        {
            if (task == null) throw new ArgumentException("One of tasks is null", nameof(tasks));
            // The lambda remembers which task it belongs to, because that task becomes the result.
            task.Done(() => HandleInnerTaskDone(task)).Fail(HandleInnerTaskFailed);
        }
    }

    /// <summary>
    /// The three overrides keep other code from deciding the outcome; the handlers below call the
    /// base versions to get past them.
    /// </summary>
    internal override void Resolve() => throw new InvalidOperationException("Impossible to resolve WhenAnyMarloTask");
    internal override void Reject(Exception ex) => throw new InvalidOperationException("Impossible to reject WhenAnyMarloTask");
    internal override void SetValue(IMarloTask value) => throw new InvalidOperationException("Impossible to set value for WhenAnyMarloTask");

    void HandleInnerTaskDone(IMarloTask task)
    {
        // The base SetValue resolves through its own base class, so it does not run into the
        // Resolve override above.
        if (Status == MarloTaskStatus.Pending) base.SetValue(task);
    }

    void HandleInnerTaskFailed(Exception error)
    {
        if (Status == MarloTaskStatus.Pending) base.Reject(error);
    }
}
