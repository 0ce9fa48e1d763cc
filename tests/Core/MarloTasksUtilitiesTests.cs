/*
 * Checks the helpers that make tasks and combine them: delays and conditions that frames drive,
 * waiting for all, for any or in sequence, time limits, and rethrowing. Tests that depend on time
 * make a HeadlessGame first and move its clock on with Run, in seconds, while the delays
 * themselves are given in milliseconds. The others need no game, because they end their sources by
 * hand and the combined task ends inside that call.
 */
using Quillfen.Stratum.MarloTasks;
using static Quillfen.Stratum.MarloTasks.MarloTasksUtilities;

namespace Tests;

public class MarloTasksUtilitiesTests
{
    [Fact]
    public void Delays_and_conditions_are_tested_once_a_frame()
    {
        using var game = new HeadlessGame();
        using var cancelling = new CancellationTokenSource();
        int asked = 0;
        // The condition holds for three questions and fails at the fourth. The count of 4 at the
        // end shows that it is not asked again once its task has ended.
        MarloTask delay = Delay(1000), cancelled = Delay(1000, cancelling.Token), condition = WaitWhile(() => ++asked < 4);
        Assert.Equal(MarloTaskStatus.Resolved, Delay(0).Status);
        game.Run(.9);
        cancelling.Cancel();
        Assert.Equal((MarloTaskStatus.Pending, MarloTaskStatus.Rejected), (delay.Status, cancelled.Status));
        // A change of time zone halfway must not stretch the delay: .9 s and .2 s make 1.1 s,
        // which is past its 1000 ms.
        game.Zone = TimeZoneInfo.CreateCustomTimeZone("winter", TimeSpan.FromHours(-1), null, null);
        game.Run(.2);
        Assert.Equal((MarloTaskStatus.Resolved, MarloTaskStatus.Resolved), (delay.Status, condition.Status));
        Assert.Equal(4, asked);
        // No frame runs here, so the condition is first tested inside WaitWhile, and what it
        // throws becomes the error of the task.
        Assert.IsType<FormatException>(WaitWhile(() => throw new FormatException()).Error);
        Assert.Throws<ArgumentException>("time", () => Delay(-1, cancelling.Token));
    }

    /// <summary>
    /// In these rows Aggregate wraps even pure cancellations. FullCancel reports a cancellation
    /// when all were cancelled, PartCancel also when the rest succeeded, but a genuine error beside
    /// it makes PartCancel aggregate.
    /// </summary>
    [Theory]
    [InlineData(CancellationStrategy.Aggregate, "cancel cancel", false)]
    [InlineData(CancellationStrategy.PartCancel, "cancel cancel", true)]
    [InlineData(CancellationStrategy.FullCancel, "cancel cancel", true)]
    [InlineData(CancellationStrategy.PartCancel, "cancel done", true)]
    [InlineData(CancellationStrategy.FullCancel, "cancel done", false)]
    [InlineData(CancellationStrategy.PartCancel, "cancel error", false)]
    public void WaitAll_ends_cancelled_by_its_strategy(CancellationStrategy strategy, string ends, bool cancelled)
    {
        // TaskRejectedException counts as a cancellation and FormatException as a genuine error.
        // The tasks have all ended beforehand, so the outcome is there at once.
        var task = WaitAll(strategy, ends.Split(' ').Select(end => end switch
        {
            "done" => CompletedTask,
            "cancel" => GetTaskWithError(new TaskRejectedException("")),
            _ => GetTaskWithError(new FormatException()),
        }));
        Assert.Equal(cancelled ? typeof(TaskCanceledException) : typeof(AggregateException), task.Error?.GetType());
    }

    [Fact]
    public void WaitAll_waits_for_everyone_and_reports_all_errors()
    {
        MarloTaskCompletionSource[] sources = [new(), new(), new(), new()];
        var task = WaitAll(sources.Select(source => source.Task));
        Exception[] errors = [new FormatException(), new ArgumentException(), new TimeoutException()];
        // Three failures do not end the wait; only the end of the fourth task does.
        for (int i = 0; i < 3; i++) sources[i].SetError(errors[i]);
        Assert.Equal(MarloTaskStatus.Pending, task.Status);
        sources[3].Resolve();
        // The expected order is neither that of the tasks nor that of their failures, so a
        // position in InnerExceptions does not tell which task failed.
        Assert.Equal([errors[1], errors[0], errors[2]], Assert.IsType<AggregateException>(task.Error).InnerExceptions);
        Assert.Equal(MarloTaskStatus.Resolved, WaitAll().Status);
    }

    [Fact]
    public void WaitAny_takes_the_first_end()
    {
        MarloTaskCompletionSource first = new(), second = new();
        var any = WaitAny(first.Task, second.Task);
        second.Resolve();
        // The failure comes too late to matter: the result is already the task that ended first.
        first.SetError();
        Assert.Same(second.Task, any.Result);
        // Both have ended now, so the first in the list wins, and its error becomes that of the
        // combined task.
        Assert.IsType<TaskRejectedException>(WaitAny(first.Task, second.Task).Error);
    }

    [Fact]
    public void Sequence_reports_in_the_order_of_the_tasks()
    {
        MarloTaskCompletionSource first = new(), second = new();
        var sequence = Sequence(first.Task, second.Task);
        // The second failure is held back until the first task has ended.
        second.SetError(new FormatException());
        Assert.Equal(MarloTaskStatus.Pending, sequence.Status);
        first.Resolve();
        Assert.IsType<FormatException>(sequence.Error);
        // A single task comes back as it is, while an empty list is refused.
        Assert.Same(first.Task, Sequence(first.Task));
        Assert.Throws<InvalidOperationException>(() => Sequence(Array.Empty<MarloTask>()));
    }

    [Fact]
    public void A_time_limit_ends_the_wait_and_not_the_task()
    {
        using var game = new HeadlessGame();
        MarloTaskCompletionSource<int> quick = new(), slow = new();
        MarloTask<int> first = quick.ResultTask.OrTimeout(10000), late = slow.ResultTask.OrTimeout(10000);
        quick.SetValue(5);
        Assert.Equal(5, first.Result);
        game.Run(10.1);
        Assert.Equal("Task timeout 10 s", Assert.IsType<TimeoutException>(late.Error).Message);
        // Only the wrapper failed. The task behind it is still pending and could be completed
        // later.
        Assert.Equal(MarloTaskStatus.Pending, slow.ResultTask.Status);
        Assert.Same(quick.ResultTask, quick.ResultTask.OrTimeout(1));
    }

    [Fact]
    public void RethrowError_brings_a_failure_to_the_one_who_caused_it()
    {
        MarloTaskCompletionSource cancelled = new(), failed = new();
        cancelled.Task.RethrowError(true);
        failed.Task.RethrowError(true);
        // The cancellation does not throw here although rethrowing is on; the genuine error below
        // comes out of SetError.
        cancelled.CancelTask();
        Assert.Throws<FormatException>(() => failed.SetError(new FormatException()));
    }
}
