/*
 * Wraps another request manager, by default a new EngineHttpConnection, and passes calls through
 * while HttpLogger records them.
 */
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>Writes a line for each call and for its answer.</summary>
public sealed class EngineHttpConnectionWithLogging(
    HttpLoggerSettings? logSettings = null, IRequestResponseManager? existingConnection = null) : IRequestResponseManager
{
    readonly HttpLoggerSettings settings = logSettings ?? new();
    readonly IRequestResponseManager httpConnection = existingConnection ?? new EngineHttpConnection();

    public MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
    {
        // Registered before logging, so a request refused with an exception leaves no line. The
        // caller gets the same task that the logger watches.
        var task = httpConnection.RegisterRequest(request, token);
        HttpLogger.LogRequest(request);
        HttpLogger.LogResponse(task, settings.ShouldSuppressBodyPredicate, settings.MaxResponseLength);
        return task;
    }

    public void CancelAllRequests() => httpConnection.CancelAllRequests();
}
