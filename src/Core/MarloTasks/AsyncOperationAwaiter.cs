/*
 * Makes an engine operation awaitable by hanging the continuation on its Completed event; the
 * await yields the operation itself, so its outcome is for the caller to inspect.
 */
using System.Runtime.CompilerServices;

namespace Quillfen.Stratum.MarloTasks;

public readonly struct AsyncOperationAwaiter<TOperation>(TOperation asyncOperation) : INotifyCompletion where TOperation : IAsyncOperation
{
    public TOperation AsyncOperation => asyncOperation;

    public bool IsCompleted => asyncOperation.IsDone;
    public void OnCompleted(Action continuation) => asyncOperation.Completed += continuation;
    public TOperation GetResult() => asyncOperation;
}
