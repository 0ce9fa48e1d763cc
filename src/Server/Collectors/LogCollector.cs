using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Collectors;

/// <summary>Keeps the newest logs that clients send, each in a file of the server's folder.</summary>
public sealed class LogCollector(ServerFolder folder, TimeProvider time)
{
    const int kept = 100, largest = 20480000;
    readonly string logs = Directory.CreateDirectory(Path.Combine(folder.Path, "logs")).FullName;

    [Serves("/addlog")]
    public HttpResponse Add(HttpRequest request)
    {
        if (request.Body is not { Bytes.Length: > 0 and <= largest } body) return new(request, 400);
        string id = $"{time.GetUtcNow():yyyyMMdd-HHmmss}-{RandomNumberGenerator.GetHexString(8, lowercase: true)}";
        File.WriteAllBytes(Path.Combine(logs, id + ".txt"), body.Bytes);
        foreach (string old in Directory.GetFiles(logs).OrderDescending().Skip(kept)) File.Delete(old);
        return new(request, 200, HttpBody.Json(new JObject { ["status"] = "success", ["id"] = id }.ToString(Formatting.None)));
    }
}
