/*
 * Lets one HTTP call be started, watched and aborted through the IWebRequest interface. Send
 * registers the request with the manager and returns an Operation that reads its state from the
 * call's task and the request's progress. Abort and Dispose both cancel the token given to that
 * call.
 */
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>One call as an operation whose progress can be watched. It is sent once.</summary>
public class EngineWebRequest(IRequestResponseManager http, HttpRequest request) : IWebRequest
{
    readonly CancellationTokenSource aborting = new();
    MarloTask<HttpResponse>? call;

    /// <summary>None before the end, after an abort, and once the request is disposed.</summary>
    public HttpResponse? Response =>
        call is { Status: MarloTaskStatus.Resolved } && !aborting.IsCancellationRequested ? call.Result : null;

    public IWebRequestOperation Send()
    {
        // A call that has ended still counts, so a repeat needs a new object.
        if (call != null) throw new InvalidOperationException("The request has been sent already");
        call = http.RegisterRequest(request, aborting.Token);
        return new Operation(this, request, call);
    }

    public void Abort() => aborting.Cancel();
    public void Dispose() => Abort();

    sealed class Operation : IWebRequestOperation
    {
        readonly HttpRequest request;
        readonly MarloTask<HttpResponse> call;

        public Operation(IWebRequest owner, HttpRequest request, MarloTask<HttpResponse> call)
        {
            WebRequest = owner;
            this.request = request;
            this.call = call;
            // Completed is raised for success and failure alike; listeners tell them apart by
            // Response, which is null without a result.
            call.Done(_ => Completed?.Invoke());
            call.Fail(_ => Completed?.Invoke());
        }

        public event Action? Completed;

        public IWebRequest WebRequest { get; }
        public bool IsDone => call.Status != MarloTaskStatus.Pending;
        /// <summary>
        /// A failed call also shows 1, since the end counts here and not the bytes received.
        /// </summary>
        public float Progress => IsDone ? 1 : request.Progress;
    }
}
