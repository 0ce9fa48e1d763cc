using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Collectors;

/// <summary>Takes the clients' statistics and keeps the newest, for whoever wants to see that they flow.</summary>
public sealed class StatisticsCollector
{
    const int keptBytes = 1 << 20, largestBatch = 1 << 20;

    // As they came: a tree of JSON takes thirty times the room of its text.
    readonly Queue<byte[]> events = [];
    int bytes;

    public IEnumerable<JObject> Events => events.Select(one => Tools.JSONDeserialize(Encoding.UTF8.GetString(one))!);

    /// <summary>A batch with a bad event is refused whole: its client is at fault.</summary>
    [Serves("/event")]
    public HttpResponse Collect(HttpRequest request)
    {
        if (request.Body is not { Bytes.Length: <= largestBatch } body || Read(body.Bytes) is not { } batch) return new(request, 400);
        foreach (byte[] one in batch)
        {
            events.Enqueue(one);
            bytes += one.Length;
        }
        while (bytes > keptBytes) bytes -= events.Dequeue().Length;
        return new(request, 200);
    }

    static List<byte[]>? Read(byte[] json)
    {
        try
        {
            using var batch = JsonDocument.Parse(json);
            if (batch.RootElement.ValueKind != JsonValueKind.Array || !batch.RootElement.EnumerateArray().All(IsEvent)) return null;
            return [.. batch.RootElement.EnumerateArray().Select(one => JsonMarshal.GetRawUtf8Value(one).ToArray())];
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static bool IsEvent(JsonElement one) =>
        one.ValueKind == JsonValueKind.Object
        && one.TryGetProperty("type", out var type) && type.ValueKind == JsonValueKind.String
        && one.TryGetProperty("v", out var version) && JsonMarshal.GetRawUtf8Value(version).Trim("\""u8).SequenceEqual("2"u8);
}
