/*
 * Writes each log a client sends to a file of its own, named by time and a random ending, then
 * deletes the oldest beyond 100 and returns the name as the log's id.
 */
using System.Security.Cryptography;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Collectors;

/// <summary>Keeps the newest logs that clients send, each in a file of the server's folder.</summary>
public sealed class LogCollector(ServerFolder server, TimeProvider time)
{
    const int kept = 100, largest = 20480000;
    readonly PlayerFolder logs = new(Path.Combine(server.Path, "logs"));

    [Serves("/addlog")]
    public HttpResponse Add(HttpRequest request)
    {
        if (request.Body is not { Bytes.Length: > 0 and <= largest } body) return new(request, 400);
        string id = $"{time.GetUtcNow():yyyyMMdd-HHmmss}-{RandomNumberGenerator.GetHexString(8, lowercase: true)}";
        logs.Write(id + ".txt", body.Bytes);
        // Names begin with the UTC time, so descending order puts the newest first. With 101
        // files, the one skipped past is the oldest.
        foreach (string old in Directory.GetFiles(logs.Folder).OrderDescending().Skip(kept)) File.Delete(old);
        return new(request, 200, HttpBody.Json(new JObject { ["status"] = "success", ["id"] = id }.ToString(Formatting.None)));
    }
}
