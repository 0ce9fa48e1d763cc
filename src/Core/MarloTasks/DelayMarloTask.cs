/*
 * Ends once the clock passes a set time, checked by a Tick that posts itself again.
 */
namespace Quillfen.Stratum.MarloTasks;

sealed class DelayMarloTask : MarloTask
{
    readonly TimeProvider clock = MainThread.Time;
    readonly DateTimeOffset endTime;

    internal DelayMarloTask(TimeSpan time, CancellationToken token)
    {
        endTime = clock.GetUtcNow() + time;
        // Precedes Tick, so that a token cancelled beforehand wins even over a zero delay.
        CancelWith(token);
        Tick(this);
    }

    static void Tick(object? state)
    {
        var task = (DelayMarloTask)state!;
        if (task.Status != MarloTaskStatus.Pending) return;
        if (task.clock.GetUtcNow() >= task.endTime) task.Resolve();
        else MainThread.Post(Tick, task);
    }
}
