/*
 * Waits until a condition becomes false. The constructor asks at once, so the task may have ended
 * before the caller gets it; otherwise Tick posts itself to the main thread again and again until
 * the task ends.
 */
namespace Quillfen.Stratum.MarloTasks;

sealed class WaitWhileMarloTask : MarloTask
{
    readonly Func<bool> condition;

    internal WaitWhileMarloTask(Func<bool> condition, CancellationToken token)
    {
        this.condition = condition;
        CancelWith(token);
        Tick(this);
    }

    static void Tick(object? state)
    {
        var task = (WaitWhileMarloTask)state!;
        // After a cancellation between two ticks, the chain stops here without asking the
        // condition again.
        if (task.Status != MarloTaskStatus.Pending) return;
        bool goesOn;
        try
        {
            goesOn = task.condition();
        }
        catch (Exception error)
        {
            task.Reject(error);
            return;
        }
        if (goesOn) MainThread.Post(Tick, task);
        else task.Resolve();
    }
}
