/*
 * Makes tasks that have ended already, tasks that wait for time or a condition, and tasks built
 * from other tasks. Waits whose token is cancelled on entry get the shared CanceledTask instead of
 * a new object. The timeouts are a race, made with WaitAny, between the given task and a Delay.
 * Overloads for the concrete task types call the interface versions and cast the result back.
 */
namespace Quillfen.Stratum.MarloTasks;

/// <summary>Finished tasks, waits and combinations of tasks.</summary>
public static class MarloTasksUtilities
{
    /// <summary>
    /// One shared object for all callers, so code that gets it can attach handlers but can't
    /// complete it a second time.
    /// </summary>
    public static readonly MarloTask CompletedTask = MakeCompletedTask();

    public static MarloTask CanceledTask { get; } = GetTaskWithError(new TaskCanceledException());

    public static MarloTask<T> GetCompletedTask<T>(T result)
    {
        var task = new MarloTask<T>();
        task.SetValue(result);
        return task;
    }

    public static MarloTask GetTaskWithError(Exception error)
    {
        var task = new MarloTask();
        task.Reject(error);
        return task;
    }

    public static MarloTask<T> GetTaskWithError<T>(Exception error)
    {
        var task = new MarloTask<T>();
        task.Reject(error);
        return task;
    }

    /// <summary>
    /// The same task object comes back on each call for one T; GetTaskWithError makes a new one
    /// each time.
    /// </summary>
    public static MarloTask<T> GetCanceledTask<T>() => CancelledMarloTaskProvider<T>.Value;

    public static MarloTask Delay(int milliseconds, CancellationToken token = default) => Delay(TimeSpan.FromMilliseconds(milliseconds), token);

    /// <summary>Real time, which a pause of the game does not stop.</summary>
    public static MarloTask Delay(TimeSpan time, CancellationToken token = default)
    {
        // This check comes before the token is looked at, so a negative time throws even when the
        // token is cancelled. Zero is allowed, but Timeout.InfiniteTimeSpan, which is -1 ms, is
        // refused.
        if (time < TimeSpan.Zero) throw new ArgumentException("Time can not be negative", nameof(time));
        return token.IsCancellationRequested ? CanceledTask : new DelayMarloTask(time, token);
    }

    /// <summary>Asks at once and then once a frame.</summary>
    public static MarloTask WaitWhile(Func<bool> condition, CancellationToken token = default)
    {
        if (condition == null) throw new ArgumentNullException(nameof(condition), "Condition is null");
        // With a token that is cancelled already, the condition is not asked even once.
        return token.IsCancellationRequested ? CanceledTask : new WaitWhileMarloTask(condition, token);
    }

    /// <summary>
    /// Under Aggregate, cancelled tasks are reported like other failures, inside an
    /// AggregateException.
    /// </summary>
    public static MarloTask WaitAll(params IEnumerable<IMarloTask> tasks) => WaitAll(CancellationStrategy.Aggregate, tasks);
    /// <summary>
    /// The strategy matters only when all the errors are cancellations. With one success and one
    /// cancelled task, PartCancel ends as cancelled, while FullCancel, which needs that no task
    /// succeeded, gives an AggregateException. An empty collection resolves at once.
    /// </summary>
    public static MarloTask WaitAll(CancellationStrategy strategy, params IEnumerable<IMarloTask> tasks) => new WhenAllMarloTask(tasks, strategy);

    /// <summary>Its result is the task that ended first.</summary>
    public static MarloTask<IMarloTask> WaitAny(params IEnumerable<IMarloTask> tasksCollection) => new WhenAnyMarloTask(tasksCollection);

    /// <summary>Watches the tasks in their order: ends with the first that fails, whatever later ones did before it.</summary>
    public static IMarloTask Sequence(params IEnumerable<IMarloTask> tasksCollection)
    {
        ArgumentNullException.ThrowIfNull(tasksCollection);
        // The copy makes a lazy collection run only once; running it twice could create its tasks
        // twice.
        var tasks = tasksCollection.ToArray();
        if (tasks.Contains(null)) throw new ArgumentException("One of task element is null", nameof(tasksCollection));
        // For a, b, c this builds a.Then(() => b).Then(() => c). The functions only hand over
        // tasks that exist already, so nothing is started here. A single task comes back as it is,
        // and an empty collection makes Aggregate throw InvalidOperationException.
        return tasks.Aggregate(static (before, task) => before.Then(() => task));
    }

    /// <summary>
    /// The inner cast selects the interface overload; without it this method would call itself. The
    /// outer cast relies on Then giving an object that is a MarloTask.
    /// </summary>
    public static MarloTask Sequence(params IEnumerable<MarloTask> tasksCollection) => (MarloTask)Sequence((IEnumerable<IMarloTask>)tasksCollection);

    /// <summary>Fails when the time runs out first; the task itself goes on.</summary>
    public static IMarloTask OrTimeout(this IMarloTask task, TimeSpan timeout, string? timeoutMessage = null)
    {
        // An ended task needs no timer and is returned itself, so the timeout value is not checked
        // in that case.
        if (task.Status != MarloTaskStatus.Pending) return task;
        var delay = Delay(timeout);
        // WaitAny gives the winner. If it is the delay, the function throws and the new task fails
        // with the timeout; otherwise it returns the task, whose outcome is passed on. If the task
        // fails first, WaitAny fails with its error and no winner is compared. The delay gets no
        // token, so it is not cancelled when the task wins.
        return WaitAny(task, delay).Then(first => first == delay ? throw TimeRanOut(timeout, timeoutMessage) : task);
    }

    public static IMarloTask<T> OrTimeout<T>(this IMarloTask<T> task, TimeSpan timeout, string? timeoutMessage = null)
    {
        if (task.Status != MarloTaskStatus.Pending) return task;
        var delay = Delay(timeout);
        // Here the function returns an IMarloTask<T>, which selects the Then overload that keeps
        // the value.
        return WaitAny(task, delay).Then(first => first == delay ? throw TimeRanOut(timeout, timeoutMessage) : task);
    }

    /// <summary>
    /// The cast of the argument selects the interface overload and so prevents endless recursion.
    /// The result is either the same task or the continuation, and both must be a MarloTask for the
    /// outer cast.
    /// </summary>
    public static MarloTask OrTimeout(this MarloTask task, TimeSpan timeout, string? timeoutMessage = null) =>
        (MarloTask)OrTimeout((IMarloTask)task, timeout, timeoutMessage);

    public static MarloTask<T> OrTimeout<T>(this MarloTask<T> task, TimeSpan timeout, string? timeoutMessage = null) =>
        (MarloTask<T>)OrTimeout((IMarloTask<T>)task, timeout, timeoutMessage);

    public static IMarloTask OrTimeout(this IMarloTask task, int milliseconds, string? timeoutMessage = null) =>
        task.OrTimeout(TimeSpan.FromMilliseconds(milliseconds), timeoutMessage);

    public static IMarloTask<T> OrTimeout<T>(this IMarloTask<T> task, int milliseconds, string? timeoutMessage = null) =>
        task.OrTimeout(TimeSpan.FromMilliseconds(milliseconds), timeoutMessage);

    public static MarloTask OrTimeout(this MarloTask task, int milliseconds, string? timeoutMessage = null) =>
        task.OrTimeout(TimeSpan.FromMilliseconds(milliseconds), timeoutMessage);

    public static MarloTask<T> OrTimeout<T>(this MarloTask<T> task, int milliseconds, string? timeoutMessage = null) =>
        task.OrTimeout(TimeSpan.FromMilliseconds(milliseconds), timeoutMessage);

    /// <summary>A callback that completes the task.</summary>
    public static Action GetCallbackTask(out MarloTask resultTask)
    {
        resultTask = new();
        // The delegate is bound to the new task, so whoever holds the callback also keeps the task
        // alive.
        return resultTask.Resolve;
    }

    public static Action<T> GetCallbackTask<T>(out MarloTask<T> resultTask)
    {
        resultTask = new();
        return resultTask.SetValue;
    }

    /// <summary>
    /// The same as GetCallbackTask for callers whose variable has the interface type, because an
    /// out argument must match the parameter's type exactly.
    /// </summary>
    public static Action CallbackTask(out IMarloTask resultTask)
    {
        var callback = GetCallbackTask(out var task);
        resultTask = task;
        return callback;
    }

    public static Action<T> CallbackTask<T>(out IMarloTask<T> resultTask)
    {
        var callback = GetCallbackTask<T>(out var task);
        resultTask = task;
        return callback;
    }

    /// <summary>For a task that nobody awaits: its failure comes out of the call that rejects it.</summary>
    public static void RethrowError(this IMarloTask task, bool ignoreCancel) => task.Fail(error =>
    {
        // ThrowIfError throws inside the failure handler, which carries the error to the code that
        // rejects the task. With ignoreCancel, each OperationCanceledException is dropped,
        // TaskCanceledException and TaskRejectedException included.
        if (!ignoreCancel || error is not OperationCanceledException) task.ThrowIfError();
    });

    static MarloTask MakeCompletedTask()
    {
        var task = new MarloTask();
        task.Resolve();
        return task;
    }

    /// <summary>
    /// Without a message, a timeout of 2 seconds reads "Task timeout 2 s". A given message replaces
    /// only the first words.
    /// </summary>
    static TimeoutException TimeRanOut(TimeSpan timeout, string? message) => new($"{message ?? "Task timeout"} {timeout.TotalSeconds} s");

    /// <summary>
    /// A static field of a generic class exists once for each T, which makes this a cache without a
    /// dictionary.
    /// </summary>
    static class CancelledMarloTaskProvider<T>
    {
        public static readonly MarloTask<T> Value = GetTaskWithError<T>(new TaskCanceledException());
    }
}
