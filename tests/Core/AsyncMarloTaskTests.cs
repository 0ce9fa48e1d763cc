/*
 * Pins down how async methods that return MarloTask or IMarloTask start, resume, fail and end. The
 * tests complete the sources by hand and compare a log or a status, so they show what happens
 * inside the completing call and what only after it.
 */
using Quillfen.Stratum.MarloTasks;

namespace Tests;

public class AsyncMarloTaskTests
{
    readonly List<string> log = [];

    /// <summary>
    /// SetValue(1) merely moves Inner on to its second wait, so nothing is logged before "between".
    /// SetResult(2) then finishes Inner with 1 + 2 = 3, and Middle and Outer run to their ends
    /// before it returns, ahead of "after".
    /// </summary>
    [Fact]
    public void Both_kinds_of_task_go_on_inside_the_completing_call()
    {
        using var game = new HeadlessGame();
        var own = new MarloTaskCompletionSource<int>();
        var plain = new TaskCompletionSource<int>();

        async IMarloTask<int> Inner() => await own.ResultTask + await plain.Task;
        async Task<int> Middle() { int sum = await Inner(); log.Add("middle"); return sum; }
        async MarloTask Outer() { log.Add($"outer {await Middle()}"); }

        var task = Outer();
        own.SetValue(1);
        log.Add("between");
        plain.SetResult(2);
        log.Add("after");
        Assert.Equal(["between", "middle", "outer 3", "after"], log);
        Assert.Equal(MarloTaskStatus.Resolved, task.Status);
    }

    [Fact]
    public void A_method_that_need_not_wait_ends_inside_the_call()
    {
        async IMarloTask<int> Value() => await MarloTasksUtilities.GetCompletedTask(3);
        async IMarloTask Failure() { await Value(); throw new FormatException(); }
        Assert.Equal(3, Value().Result);
        Assert.IsType<FormatException>(Failure().Error);
    }

    [Fact]
    public void A_method_keeps_its_state_over_many_waits()
    {
        var sources = Enumerable.Range(0, 4).Select(_ => new MarloTaskCompletionSource<int>()).ToArray();
        async MarloTask<int> Sum()
        {
            int sum = 0;
            foreach (var source in sources)
            {
                // The catch lies inside the loop, so a failed source adds 100 and the sum goes on:
                // 0 + 1 + 2 + 100 = 103.
                try { sum += await source.ResultTask; }
                catch (FormatException) { sum += 100; }
            }
            return sum;
        }

        var task = Sum();
        for (int i = 0; i < 3; i++) sources[i].SetValue(i);
        Assert.Equal(MarloTaskStatus.Pending, task.Status);
        sources[3].SetError(new FormatException());
        Assert.Equal(103, task.Result);
    }

    /// <summary>
    /// Disposing the task does not stop the method. Resolve still resumes it and "resumed" is
    /// logged; only then does completing the rejected task throw, and the exception comes out of
    /// Resolve.
    /// </summary>
    [Fact]
    public void A_task_that_was_ended_from_outside_is_not_completed_again()
    {
        var source = new MarloTaskCompletionSource();
        async MarloTask Method() { await source.Task; log.Add("resumed"); }
        Method().Dispose();
        Assert.Contains("but was: Rejected", Assert.Throws<InvalidOperationException>(source.Resolve).Message);
        Assert.Equal(["resumed"], log);
    }
}
