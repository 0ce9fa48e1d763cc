/*
 * Posts a log to the configured address and turns the JSON reply into an id. Both public Send
 * overloads check their input and cut the body to config.MaxLogSize bytes, then SendInternal
 * builds the query, awaits the request and gives the reply's text to ParseResponse. Bad arguments
 * throw from the Send call itself, while a refused or unreadable reply shows only when the
 * returned task is awaited.
 */
using System.Net;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;
using Quillfen.Stratum.Utils;

namespace Halden.RemoteLog;

public interface ISkeinBackend
{
    /// <summary>The characters that are taken out of a text.</summary>
    char[] GetFrobiddenSymbols();

    MarloTask<SendSkeinResult> Send(string project, string logBody, string? type, string? uid, string? version);
    MarloTask<SendSkeinResult> Send(string project, byte[] logBody, string? type, string? uid, string? version);
}

/// <summary>Brings logs to the collector.</summary>
public sealed partial class SkeinHttpBackend(SkeinConfig config, IRequestResponseManager httpManager) : ISkeinBackend
{
    readonly SkeinConfig config = config.CheckArgumentForNull(nameof(config));
    readonly IRequestResponseManager httpManager = httpManager.CheckArgumentForNull(nameof(httpManager));

    /// <summary>
    /// Tests the codes 0 to 127 against the pattern that also cleans string bodies, so the list and
    /// the cleaning cannot differ. Line feed (10) and carriage return (13) do not match and stay in
    /// a log; tab (9) does match.
    /// </summary>
    public static char[] GetDefaultFrobiddenSymbols() =>
        [.. Enumerable.Range(0, 128).Select(code => (char)code).Where(symbol => Illegal().IsMatch([symbol]))];

    public char[] GetFrobiddenSymbols() => GetDefaultFrobiddenSymbols();

    public MarloTask<SendSkeinResult> Send(string project, string logBody, string? type, string? uid, string? version)
    {
        Check(project, logBody?.Length);
        // Cleaning comes before measuring, so characters that are taken out use up none of the
        // allowed bytes.
        byte[] bytes = StringLengthLimiter.GetBytes(Encoding.UTF8, Illegal().Replace(logBody!, ""), config.MaxLogSize, out bool wasTrimmed);
        return SendInternal(project, bytes, wasTrimmed, type, uid, version);
    }

    public MarloTask<SendSkeinResult> Send(string project, byte[] logBody, string? type, string? uid, string? version)
    {
        Check(project, logBody?.Length);
        // Bytes go out uncleaned, unlike a string. The slice below is a copy, so the caller's
        // array keeps its full length.
        bool wasTrimmed = logBody!.Length > config.MaxLogSize;
        return SendInternal(project, wasTrimmed ? logBody[..config.MaxLogSize] : logBody, wasTrimmed, type, uid, version);
    }

    static void Check(string project, int? length)
    {
        if (string.IsNullOrEmpty(project)) throw new ArgumentException("Project name cannot be null or empty", nameof(project));
        if (length is null or 0) throw new ArgumentException("Log body cannot be null or empty", "logBody");
    }

    async MarloTask<SendSkeinResult> SendInternal(string project, byte[] body, bool wasTrimmed, string? type, string? uid, string? version)
    {
        // The setting decides between refusing a log that was cut and sending what is left of it.
        if (wasTrimmed && config.ThrowWhenLogTooLong)
            throw new LogTooLongException($"Log message exceeds maximum length of {config.MaxLogSize} bytes");
        KeyValuePair<string, string?>[] query = [new("v", "2"), new("project", project), new("type", type), new("uid", uid), new("version", version)];
        // Pairs without a value drop out together with their names: type "a b" with a null uid
        // gives "type=a%20b" and no "uid=".
        string pairs = string.Join('&', query
            .Where(pair => !string.IsNullOrEmpty(pair.Value))
            .Select(pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value!)}"));
        var response = await httpManager.RegisterRequest(new(HttpMethod.Post, new($"{config.SkeinURI}?{pairs}"), new(body, "text/plain")));
        if (!response.IsSuccess) throw new SkeinSendException(
            $"Got unexpected status from server: response.statusCode == {(HttpStatusCode)response.Status} reason={response.Reason}");
        return ParseResponse(response.AsyncContentAsText() ?? throw new SkeinSendException("Got no response content."));
    }

    static SendSkeinResult ParseResponse(string text)
    {
        if (text == "") throw new SkeinSendException("Got empty response");
        string? status, message, id;
        try
        {
            // The casts stay inside the try because a value that is an object or array cannot
            // become a string. A missing property gives null without throwing, so a reply without
            // a status fails at the check below instead.
            var reply = JObject.Parse(text);
            status = (string?)reply["status"];
            message = (string?)reply["message"];
            id = (string?)reply["id"];
        }
        catch (Exception error)
        {
            throw new SkeinSendException($"Cant parse server response: \"{text}\"", error);
        }
        if (status != "success") throw new SkeinSendException($"Got not successful status from server: status = \"{status}\", message = \"{message}\"");
        return string.IsNullOrEmpty(id) ? throw new SkeinSendException("Got no id on successful response") : new(id);
    }

    /// <summary>What the collector's files cannot hold.</summary>
    [GeneratedRegex(@"[\x00-\x09\x0B\x0C\x0E-\x1F\x7F]")]
    private static partial Regex Illegal();
}
