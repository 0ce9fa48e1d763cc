using System.Text.RegularExpressions;
using Quillfen.Stratum.Logging;

namespace Quillfen.Network.Http;

/// <summary>The log lines of HTTP calls. Bodies that carry credentials are told by their length; those in addresses are masked by the log.</summary>
public static partial class HttpLogger
{
    public const string LOG_TAG = "www►";

    public static void LogRequest(HttpRequest request) =>
        SendLog($"{request.Uri.AbsoluteUri} {request.Method}: {(request.IsSecret ? Suppressed(request.Body) : request.Body?.AsText())}");

    public static void LogResponse(HttpResponse response, int maxResponseLength) =>
        SendLog($"{response.Request.Uri.AbsoluteUri} {Describe(response, maxResponseLength)}");

    static string Describe(HttpResponse response, int maxResponseLength)
    {
        if (!response.IsSuccess) return $"ERROR: {response.HttpErrorMessage()}";
        if (response.Body is not { Bytes.Length: > 0 } body) return "DATA(Empty. Length=0)";
        if (response.HasByteContent()) return "DATA(binary)";
        string text = body.AsText();
        return response.Request.IsSecret || text.Length > maxResponseLength ? Suppressed(body) : $"DATA : {Gaps.Replace(text, "")}";
    }

    static string Suppressed(HttpBody? body) => $"DATA(Log suppressed. Length={body?.AsText().Length ?? 0})";

    static void SendLog(string message) => LogManager.Instance.Log(LOG_TAG, LogLevel.Info, message);

    [GeneratedRegex(@"\n|\s{2,}")]
    static partial Regex Gaps { get; }
}
