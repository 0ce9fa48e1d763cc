using System.Net;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Halden.RemoteLog;

public interface ISkeinBackend
{
    MarloTask<SendSkeinResult> Send(string project, string body, string? type, string? uid, string? version);
    MarloTask<SendSkeinResult> Send(string project, byte[] body, string? type, string? uid, string? version);
}

/// <summary>Brings logs to the collector.</summary>
public sealed partial class SkeinHttpBackend(SkeinConfig config, IRequestResponseManager httpManager) : ISkeinBackend
{
    public MarloTask<SendSkeinResult> Send(string project, string body, string? type, string? uid, string? version)
    {
        ArgumentException.ThrowIfNullOrEmpty(project);
        ArgumentException.ThrowIfNullOrEmpty(body);
        byte[] bytes = Encoding.UTF8.GetBytes(Illegal().Replace(body, ""));
        return SendInternal(project, config.ThrowWhenLogTooLong ? bytes : CutToCharacter(bytes), type, uid, version);
    }

    public MarloTask<SendSkeinResult> Send(string project, byte[] body, string? type, string? uid, string? version)
    {
        ArgumentException.ThrowIfNullOrEmpty(project);
        if (body.Length == 0) throw new ArgumentException("The log is empty", nameof(body));
        return SendInternal(project, config.ThrowWhenLogTooLong ? body : body[..Math.Min(body.Length, config.MaxLogSize)], type, uid, version);
    }

    async MarloTask<SendSkeinResult> SendInternal(string project, byte[] body, string? type, string? uid, string? version)
    {
        if (body.Length > config.MaxLogSize) throw new LogTooLongException($"Log message exceeds maximum length of {config.MaxLogSize} bytes");
        KeyValuePair<string, string?>[] query = [new("v", "2"), new("project", project), new("type", type), new("uid", uid), new("version", version)];
        string pairs = string.Join('&', query
            .Where(pair => !string.IsNullOrEmpty(pair.Value))
            .Select(pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value!)}"));
        var response = await httpManager.RegisterRequest(new(HttpMethod.Post, new($"{config.SkeinURI}?{pairs}"), new(body, "text/plain")));
        if (!response.IsSuccess) throw new SkeinSendException(
            $"Got unexpected status from server: response.statusCode == {(HttpStatusCode)response.Status} reason={response.Reason}");
        return ParseResponse(response.Body?.AsText());
    }

    static SendSkeinResult ParseResponse(string? text)
    {
        if (string.IsNullOrEmpty(text)) throw new SkeinSendException("Got empty response");
        string? status, message, id;
        try
        {
            var reply = JObject.Parse(text);
            (status, message, id) = ((string?)reply["status"], (string?)reply["message"], (string?)reply["id"]);
        }
        catch (Exception error)
        {
            throw new SkeinSendException($"Cant parse server response: \"{text}\"", error);
        }
        if (status != "success") throw new SkeinSendException($"Got not successful status from server: status = \"{status}\", message = \"{message}\"");
        return string.IsNullOrEmpty(id) ? throw new SkeinSendException("Got no id on successful response") : new(id);
    }

    /// <summary>A character is never split.</summary>
    byte[] CutToCharacter(byte[] text)
    {
        int end = Math.Min(text.Length, config.MaxLogSize);
        while (end > 0 && end < text.Length && (text[end] & 0xC0) == 0x80) end--;
        return text[..end];
    }

    /// <summary>What the collector's files cannot hold.</summary>
    [GeneratedRegex(@"[\x00-\x09\x0B\x0C\x0E-\x1F\x7F]")]
    private static partial Regex Illegal();
}
