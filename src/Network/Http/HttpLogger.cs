/*
 * Turns HTTP requests and responses into info lines under one log tag. The LogResponse overloads
 * that take a task end in the one with a predicate, which waits for the answer and passes it to
 * the overload that takes a response. There Describe words the outcome and SendLog hands the line
 * to the log. No state is kept between calls.
 */
using System.Text.RegularExpressions;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>The log lines of HTTP calls. Bodies that carry credentials are told by their length; those in addresses are masked by the log.</summary>
public static partial class HttpLogger
{
    public const string LOG_TAG = "www►";

    public static void LogRequest(HttpRequest request) =>
        SendLog($"{request.Uri.AbsoluteUri} {request.Method}: {(request.IsSecret ? Suppressed(request.Body) : request.Body?.AsText())}");

    /// <summary>Writes the line when the answer has come; a cancelled call has none.</summary>
    public static void LogResponse(
        MarloTask<HttpResponse> task, Predicate<HttpResponse>? shouldSuppressBody, int maxResponseLength, string? overrideRequestUri = null) =>
        task.Done(response => LogResponse(response, shouldSuppressBody?.Invoke(response) ?? false, maxResponseLength, overrideRequestUri));

    public static void LogResponse(
        MarloTask<HttpResponse> task, bool shouldSuppressBody, int maxResponseLength, string? overrideRequestUri = null) =>
        LogResponse(task, _ => shouldSuppressBody, maxResponseLength, overrideRequestUri);

    public static void LogResponse(
        HttpResponse response, bool shouldSuppressBody, int maxResponseLength, string? overrideRequestUri = null) =>
        SendLog($"{overrideRequestUri ?? response.Request.Uri.AbsoluteUri} {Describe(response, shouldSuppressBody, maxResponseLength)}");

    public static void SendLog(string message) => LogManager.Instance.Log(LOG_TAG, LogLevel.Info, message);

    static string Describe(HttpResponse response, bool shouldSuppressBody, int maxResponseLength)
    {
        // The order matters: a failure is told by its error whatever its body holds, and binary
        // content is sorted out before the body is read as text.
        if (!response.IsSuccess) return $"ERROR: {response.HttpErrorMessage()}";
        if (response.Body is not { Bytes.Length: > 0 } body) return "DATA(Empty. Length=0)";
        if (response.HasByteContent()) return "DATA(binary)";
        string text = body.AsText();
        // A text of exactly maxResponseLength characters is still written.
        bool isSuppressed = shouldSuppressBody || response.Request.IsSecret || text.Length > maxResponseLength;
        return isSuppressed ? Suppressed(body) : $"DATA : {Gaps.Replace(text, "")}";
    }

    static string Suppressed(HttpBody? body) => $"DATA(Log suppressed. Length={body?.AsText().Length ?? 0})";

    /// <summary>
    /// Joins indented JSON into one line: a newline and the two spaces after it are both removed,
    /// while the single space in "a": 1 stays.
    /// </summary>
    [GeneratedRegex(@"\n|\s{2,}")]
    static partial Regex Gaps { get; }
}
