using Quillfen.Stratum.MarloTasks;

/// <summary>Lets every method await a task without a using line.</summary>
public static class MarloTaskAwaiterExtenstions
{
    public static MarloTaskAwaiter GetAwaiter(this IMarloTask task) => new(task);
    public static MarloTaskAwaiter<TResult> GetAwaiter<TResult>(this IMarloTask<TResult> task) => new(task);
}
