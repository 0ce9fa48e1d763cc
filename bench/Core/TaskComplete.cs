using Quillfen.Stratum.MarloTasks;

namespace Bench.Core;

/// <summary>A task with one waiter is made, awaited and completed. Peer: the task of the .NET library.</summary>
sealed class TaskComplete : IMeasure
{
    int done;

    public string Name => "task.complete";
    public string Unit => "ns";

    public (double, double?) Take(Watch watch) => watch.Compare(
        () =>
        {
            var source = UnsafeCompletionSource.Create();
            _ = WaitOurs(source.Task);
            source.Resolve();
        },
        () =>
        {
            var source = new TaskCompletionSource();
            _ = WaitTheirs(source.Task);
            source.SetResult();
        });

    async MarloTask WaitOurs(MarloTask task)
    {
        await task;
        done++;
    }

    async Task WaitTheirs(Task task)
    {
        await task;
        done++;
    }
}
