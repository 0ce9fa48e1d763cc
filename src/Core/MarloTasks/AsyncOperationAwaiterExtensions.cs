using Quillfen.Stratum.MarloTasks;
using Quillfen.Stratum.MarloTasks.Progress;
using Quillfen.Stratum.Utils;

/// <summary>Lets async methods wait for operations of the engine, and tell their progress once a frame.</summary>
public static class AsyncOperationAwaiterExtensions
{
    public static AsyncOperationAwaiter<T> GetAwaiter<T>(this T asyncOperation) where T : IAsyncOperation => new(asyncOperation);

    public static async IMarloTask<T> WaitAsync<T>(this T asyncOperation, IProgressTracker<float> progressTracker) where T : IAsyncOperation
    {
        progressTracker.CheckArgumentForNull(nameof(progressTracker));
        while (!asyncOperation.IsDone)
        {
            progressTracker.ReportProgress(asyncOperation.Progress);
            await Task.Yield();
        }
        progressTracker.ReportProgress(1);
        return asyncOperation;
    }
}
