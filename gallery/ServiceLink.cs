using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;
using Server.Host;

namespace Gallery;

/// <summary>Takes a game's HTTP calls to a server in the same process; each answer comes in a later frame. Without a server nobody answers.</summary>
public sealed class ServiceLink : IRequestResponseManager
{
    public LocalServer? Server { get; set; }

    /// <summary>Every call that was made.</summary>
    public List<HttpRequest> Calls { get; } = [];

    /// <summary>Answers in place of the server where it gives something.</summary>
    public Func<HttpRequest, HttpResponse?>? Trouble { get; set; }
    public TimeSpan Delay { get; set; } = TimeSpan.FromMilliseconds(1);

    /// <summary>How much later than the server's answer the game receives it.</summary>
    public TimeSpan DelayOfAnswers { get; set; }

    public async MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
    {
        Calls.Add(request);
        await MarloTasksUtilities.Delay(Delay, token);
        var answer = Trouble?.Invoke(request) ?? Server?.Answer(request) ?? new(request, 0, reason: "Nobody is there");
        if (DelayOfAnswers > TimeSpan.Zero) await MarloTasksUtilities.Delay(DelayOfAnswers, token);
        return answer;
    }

    public void CancelAllRequests() { }
}
