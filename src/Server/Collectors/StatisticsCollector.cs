using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Collectors;

/// <summary>Takes the clients' statistics and keeps the newest, for whoever wants to see that they flow.</summary>
public sealed class StatisticsCollector
{
    const int kept = 1000;
    readonly Queue<JObject> events = [];

    public IReadOnlyCollection<JObject> Events => events;

    /// <summary>A batch with a bad event is refused whole: its client is at fault.</summary>
    [Serves("/event")]
    public HttpResponse Collect(HttpRequest request)
    {
        if (Read(request.Body?.AsText()) is not { } batch) return new(request, 400);
        foreach (var one in batch) events.Enqueue(one);
        while (events.Count > kept) events.Dequeue();
        return new(request, 200);
    }

    static List<JObject>? Read(string? text)
    {
        try
        {
            var batch = Tools.JSONDeserialize<List<JObject>>(text);
            return batch?.All(one => one["type"]?.Type == JTokenType.String && (string?)(one["v"] as JValue) == "2") == true ? batch : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
