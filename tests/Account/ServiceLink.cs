using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;
using Server.Frame;

namespace Tests;

/// <summary>Takes a client's calls to a server in the same process; each answer comes in a later frame, unless the test sends another.</summary>
sealed class ServiceLink(LocalServer server) : IRequestResponseManager
{
    /// <summary>Every call that was made.</summary>
    public List<HttpRequest> Calls { get; } = [];

    /// <summary>Answers in place of the server where it gives something.</summary>
    public Func<HttpRequest, HttpResponse?>? Trouble { get; set; }
    public TimeSpan Delay { get; set; }

    public async MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
    {
        Calls.Add(request);
        await MarloTasksUtilities.Delay(Delay + TimeSpan.FromMilliseconds(1), token);
        return Trouble?.Invoke(request) ?? server.Answer(request);
    }

    public void CancelAllRequests() { }
}
