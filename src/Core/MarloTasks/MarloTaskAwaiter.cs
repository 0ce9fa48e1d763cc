/*
 * Lets await work on tasks: Finally resumes the method whether the task succeeds or fails, inside
 * the call that ends it. GetResult then throws the plain task's error or reads the other's Result.
 */
using System.Runtime.CompilerServices;

namespace Quillfen.Stratum.MarloTasks;

public readonly struct MarloTaskAwaiter(IMarloTask task) : INotifyCompletion
{
    public bool IsCompleted => task.Status != MarloTaskStatus.Pending;
    public void OnCompleted(Action continuation) => task.Finally(continuation);
    public void GetResult() => task.ThrowIfError();
}

public readonly struct MarloTaskAwaiter<TResult>(IMarloTask<TResult> task) : INotifyCompletion
{
    public bool IsCompleted => task.Status != MarloTaskStatus.Pending;
    public void OnCompleted(Action continuation) => task.Finally(continuation);
    public TResult GetResult() => task.Result;
}
