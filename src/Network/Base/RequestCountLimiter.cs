/*
 * Caps how many requests the wrapped manager works on at once. RegisterRequest queues a request
 * and returns its own task; StartNext moves requests on, oldest first, while running is below the
 * limit. End frees a place when one finishes and calls StartNext again.
 */
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Base;

/// <summary>Lets a few requests run at once; the others wait for their turn.</summary>
public sealed class RequestCountLimiter<TRequest, TResponse>(
    IRequestResponseManager<TRequest, TResponse> manager, int maxParallelRequests)
    : IRequestResponseManager<TRequest, TResponse>
{
    readonly int maxParallelRequests = maxParallelRequests > 0
        ? maxParallelRequests
        : throw new ArgumentOutOfRangeException(nameof(maxParallelRequests), "Must be more then zero");
    readonly Queue<(TRequest Request, MarloTaskCompletionSource<TResponse> Source, CancellationToken Token)> waiting = [];
    int running;

    public MarloTask<TResponse> RegisterRequest(TRequest request, CancellationToken token = default)
    {
        var source = new MarloTaskCompletionSource<TResponse>(token);
        waiting.Enqueue((request, source, token));
        StartNext();
        return source.ResultTask;
    }

    public void CancelAllRequests()
    {
        while (waiting.TryDequeue(out var next)) next.Source.TryCancelTask();
        // The queue is emptied first, so that requests ending through this call find nothing left
        // to start.
        manager.CancelAllRequests();
    }

    void StartNext()
    {
        while (running < maxParallelRequests && waiting.TryDequeue(out var next))
        {
            var (request, source, token) = next;
            // A request whose task was settled while it waited is dropped without taking a place.
            if (source.ResultTask.Status != MarloTaskStatus.Pending) continue;
            // Counted before the call, so that a request that ends at once is subtracted
            // correctly.
            running++;
            manager.RegisterRequest(request, token)
                .Done(response => End(() => source.TrySetValue(response)))
                .Fail(error => End(() => source.TrySetError(error)));
        }
    }

    void End(Action tell)
    {
        // The place is freed before the caller is told, so a request registered from its callback
        // can already use it.
        running--;
        tell();
        StartNext();
    }
}
