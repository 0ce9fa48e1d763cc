/*
 * Pins down how a task that is completed by hand behaves: its handlers run synchronously, in order
 * of registration, inside the call that completes it, and its first end is final. xUnit makes a
 * new instance of the class for each test, so the shared log starts empty and the shared source
 * pending. Tests hang handlers on a task that write to the log, end the source and compare the
 * log, so that a wrong order and an unwanted call show up in the same assertion. Tests that need a
 * result make a typed source of their own.
 */
using Quillfen.Stratum.MarloTasks;

namespace Tests;

public class MarloTaskTests
{
    readonly List<string> log = [];
    readonly MarloTaskCompletionSource source = new();

    [Fact]
    public void Handlers_run_in_order_inside_the_completing_call()
    {
        // The status is already Resolved when the first handler runs. A handler that is added from
        // inside it therefore runs at once, ahead of "second", which was registered earlier.
        source.Task.Done(() =>
        {
            log.Add($"first {source.Task.Status}");
            source.Task.Done(() => log.Add("nested"));
        });
        source.Task.Fail(_ => log.Add("never")).Done(() => log.Add("second"));
        source.Resolve();
        // Nothing will complete the task again, so a handler that comes after the end has to run
        // inside Done itself.
        source.Task.Done(() => log.Add("late"));
        Assert.Equal(["first Resolved", "nested", "second", "late"], log);
    }

    [Fact]
    public void A_failing_handler_stops_the_rest_and_leaves_the_completing_call()
    {
        // The exception leaves through Resolve and the third handler is not reached. The status is
        // set before the handlers run, so it stays Resolved.
        source.Task.Done(() => log.Add("first")).Done(() => throw new FormatException()).Done(() => log.Add("never"));
        Assert.Throws<FormatException>(source.Resolve);
        Assert.Equal(["first"], log);
        Assert.Equal(MarloTaskStatus.Resolved, source.Task.Status);
    }

    [Fact]
    public void A_task_ends_once()
    {
        var typed = new MarloTaskCompletionSource<int>();
        // Reading a pending result throws instead of blocking.
        Assert.Equal("Cannot get result in pending status", Assert.Throws<InvalidOperationException>(() => typed.ResultTask.Result).Message);
        typed.SetValue(5);
        Assert.Equal("Expect Task state: Pending but was: Resolved", Assert.Throws<InvalidOperationException>(() => typed.SetValue(7)).Message);
        Assert.False(typed.TrySetValue(7));
        // The source has already ended, yet the complaint is about the argument: null is checked
        // before the state.
        Assert.Throws<ArgumentNullException>("ex", () => typed.SetError(null!));
        // Disposing rejects only a pending task; here the value 5 outlives it.
        typed.ResultTask.Dispose();
        Assert.Equal(5, typed.ResultTask.Result);
    }

    [Fact]
    public void Everyone_gets_the_error_itself()
    {
        var typed = new MarloTaskCompletionSource<int>();
        var error = new FormatException();
        typed.SetError(error);
        Exception? seen = null;
        // The task has already failed, so Fail runs its handler at once and seen is set before the
        // next line.
        typed.ResultTask.Done(_ => log.Add("never")).Fail(e => seen = e);
        Assert.Same(error, seen);
        Assert.Same(error, Assert.Throws<FormatException>(() => typed.ResultTask.Result));
        // What is awaited has ended, so the method finishes before it returns and its Error can be
        // read without a frame. The error is handed on as the same object, not wrapped.
        async IMarloTask Method() => await typed.ResultTask;
        Assert.Same(error, Method().Error);
        Assert.Empty(log);
    }

    [Fact]
    public void Every_early_end_has_its_error()
    {
        using var cancelling = new CancellationTokenSource();
        MarloTaskCompletionSource noReason = new(), disposed = new(), cancelled = new(cancelling.Token);
        noReason.SetError();
        disposed.Task.Dispose();
        cancelled.Task.Fail(_ => log.Add("cancelled"));
        // Cancel ends the bound task and runs its Fail handler before it returns.
        cancelling.Cancel();
        Assert.IsType<TaskRejectedException>(noReason.Task.Error);
        Assert.Equal("Reject Task with dispose", Assert.IsType<ObjectDisposedException>(disposed.Task.Error).ObjectName);
        Assert.IsType<TaskCanceledException>(cancelled.Task.Error);
        Assert.Equal(["cancelled"], log);
        // A token that is already cancelled leads to the shared cancelled task instead of a new
        // one.
        Assert.Same(MarloTasksUtilities.CanceledTask, new MarloTaskCompletionSource(cancelling.Token).Task);
    }

    [Fact]
    public void An_unsafe_source_is_a_value()
    {
        var made = UnsafeCompletionSource.Create();
        // The copy and the first value refer to the same task, so completing either is seen
        // through both, and equality follows that task.
        var copy = made;
        copy.Resolve();
        Assert.Equal(MarloTaskStatus.Resolved, made.Task.Status);
        Assert.Equal(made, copy);
        Assert.NotEqual(made, UnsafeCompletionSource.Create());
        // A default value has no task behind it: it can be hashed, but completing it throws, even
        // through TryResolve.
        Assert.Equal(0, default(UnsafeCompletionSource).GetHashCode());
        Assert.Contains("is not initialized", Assert.Throws<InvalidOperationException>(() => default(UnsafeCompletionSource).TryResolve()).Message);
    }

    [Fact]
    public void A_chain_runs_inside_the_call_that_starts_it()
    {
        var chain = source.Task.Then(() => { log.Add("f"); return MarloTasksUtilities.CompletedTask; }).Then(() => log.Add("g"));
        // This handler hangs on the end of the chain, so its exception travels back through both
        // steps into Resolve. The chain had ended by then and stays Resolved.
        chain.Done(() => throw new FormatException());
        Assert.Throws<FormatException>(source.Resolve);
        Assert.Equal(["f", "g"], log);
        Assert.Equal(MarloTaskStatus.Resolved, chain.Status);
    }

    [Fact]
    public void Then_passes_failures_on_and_catch_recovers_only_with_a_task()
    {
        var error = new FormatException();
        var failed = MarloTasksUtilities.GetTaskWithError<int>(error);
        Assert.Same(error, failed.Then(() => log.Add("never")).Error);
        // The callback only gets to see the error, which is passed on. To recover, Catch needs a
        // callback that returns a task, as the next line does with 3.
        Assert.Same(error, failed.CatchResult(e => log.Add(e.GetType().Name)).Error);
        Assert.Equal(3, failed.Catch(_ => MarloTasksUtilities.GetCompletedTask(3)).Result);
        Assert.Equal(["FormatException"], log);

        var resolved = MarloTasksUtilities.GetCompletedTask(5);
        // Without a failure the Catch callback is not used, and the value 5 passes through.
        Assert.Equal(5, resolved.Catch(_ => failed).Result);
        Assert.Equal(5, resolved.ThenResult(_ => { }).Result);
        Assert.Equal("5!", resolved.Then(value => MarloTasksUtilities.GetCompletedTask($"{value}!")).Result);
        // An exception from a Then callback becomes the error of the new task, unlike one from a
        // Done handler, which reaches the caller.
        Assert.Same(error, resolved.Then(() => throw error).Error);
        Assert.Equal("Continuation callback returns null task!", resolved.Then(() => (IMarloTask)null!).Error!.Message);
    }

    [Fact]
    public void A_disposed_continuation_refuses_its_source()
    {
        // Disposing rejects the continuation. When the source resolves, it tries to complete that
        // ended task, which throws out of Resolve after the source's own status has changed.
        source.Task.Then(() => { }).Dispose();
        Assert.Equal("Cannot perform operation in Rejected status", Assert.Throws<InvalidOperationException>(source.Resolve).Message);
        Assert.Equal(MarloTaskStatus.Resolved, source.Task.Status);
    }
}
