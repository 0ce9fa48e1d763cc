/*
 * Wraps the sending of a web request in a task that polls until the operation is done. The public
 * overloads on a request send it and pass the operation to the last method, which handles progress
 * and cancellation. Awaiting a request directly also sends it, but without either.
 */
using Quillfen.Stratum.MarloTasks;
using Quillfen.Stratum.MarloTasks.Progress;
using Quillfen.Stratum.Utils;

/// <summary>Sends web requests and waits for them. How a request ended is for its caller to see; only a cancelled one is disposed here.</summary>
public static class EngineWebRequestExtensions
{
    public static AsyncOperationAwaiter<IWebRequestOperation> GetAwaiter(this IWebRequest webRequest) => new(webRequest.Send());

    public static IMarloTask<IWebRequestOperation> WaitAsync(this IWebRequest webRequest, CancellationToken cancellationToken) =>
        webRequest.Send().WaitAsync(null, cancellationToken);

    public static IMarloTask<IWebRequestOperation> WaitAsync(
        this IWebRequest webRequest, IProgressTracker<float> progressTracker, CancellationToken cancellationToken = default)
    {
        progressTracker.CheckArgumentForNull(nameof(progressTracker));
        return webRequest.Send().WaitAsync(progressTracker, cancellationToken);
    }

    public static async IMarloTask<IWebRequestOperation> WaitAsync(
        this IWebRequestOperation asyncOperation, IProgressTracker<float>? progressTracker, CancellationToken cancellationToken)
    {
        try
        {
            bool aborted = false;
            while (!asyncOperation.IsDone)
            {
                if (!aborted)
                {
                    aborted = cancellationToken.IsCancellationRequested;
                    // Aborts only once, then keeps polling until the operation reports that it is
                    // done; progress is no longer passed on after this turn.
                    if (aborted) asyncOperation.WebRequest.Abort();
                    progressTracker?.ReportProgress(asyncOperation.Progress);
                }
                await Task.Yield();
            }
            // Turns an abort into a cancellation, and also a token cancelled just as the request
            // finished.
            cancellationToken.ThrowIfCancellationRequested();
            return asyncOperation;
        }
        catch (OperationCanceledException)
        {
            asyncOperation.WebRequest.Dispose();
            throw;
        }
        finally
        {
            // Runs on success, error and cancellation alike, so a tracker always gets a final 1.
            progressTracker?.ReportProgress(1);
        }
    }
}
