using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>Writes a line for each call and for its answer.</summary>
public sealed class EngineHttpConnectionWithLogging(IRequestResponseManager httpConnection, int maxResponseLength = int.MaxValue) : IRequestResponseManager
{
    public MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
    {
        var task = httpConnection.RegisterRequest(request, token);
        HttpLogger.LogRequest(request);
        task.Done(response => HttpLogger.LogResponse(response, maxResponseLength));
        return task;
    }

    public void CancelAllRequests() => httpConnection.CancelAllRequests();
}
