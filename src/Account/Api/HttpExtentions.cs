using System.Net;
using System.Net.Sockets;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Api;

/// <summary>Turns the account library's calls into HTTP and the replies into records.</summary>
public static class HttpExtentions
{
    /// <summary>When the answer is a refusal, does not come or cannot be read, the reply holds an error.</summary>
    public static async MarloTask<TResponse> RegisterRequest<TRequestData, TResponse>(
        this IRequestResponseManager http, ApiRequest<TRequestData> request, CancellationToken token = default)
        where TResponse : ApiResponseBase, new()
    {
        var response = await http.RegisterRequest(ToHttpRequest(request), token);
        var result = await ParseHttpMessageAsync<TResponse>(response);
        return result.Error != null ? new() { Error = result.Error } : result.Data ?? new();
    }

    public static HttpRequest ToHttpRequest<TRequestData>(ApiRequest<TRequestData> request)
    {
        string[] parts = request.Path.TrimStart('/').Split('?', 2);
        string query = ToQueryString(Query(request), uriEscape: true) is { } pairs ? "?" + pairs : "";
        var address = ServiceAddress.Of(BuildHost(request.Session?.IsDev ?? false, request.Session?.Sandbox), $"/{parts[0]}{query}");
        var body = request.Data == null ? null : HttpBody.Text(Tools.JSONSerialize(request.Data)!, "text/plain; charset=utf-8");
        return new(HttpMethod.Post, address, body) { IsSecret = request.IsSecret };
    }

    /// <summary>A response comes with its whole body, so the task has ended at once.</summary>
    public static async MarloTask<ParseResponseResult<T>> ParseHttpMessageAsync<T>(HttpResponse response)
    {
        if (!response.IsSuccess) return new(new() { Code = response.Status, Message = "Http Error: " + response.Reason }, default);
        try
        {
            return new(null, Tools.JSONDeserialize<T>(response.Body?.AsText()));
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException or InvalidCastException)
        {
            return new(ApiError.FromException(error, "Error on deserializing http content"), default);
        }
    }

    public static string BuildHost(bool isDev, string? sandbox) =>
        isDev ? (string.IsNullOrEmpty(sandbox) ? "" : sandbox + "-") + KinlayConstants.Http.DEV_HOST
        : $"{KinlaySettings.Config?.General.ProductionSubdomain ?? KinlayConstants.Http.DEFAULT_SUBDOMAIN}.{KinlayConstants.Http.DEFAULT_DOMAIN}";

    /// <summary>Pairs without a value, or with more than one "=", get an empty one.</summary>
    public static Dictionary<string, string> ParseQueryString(string? queryString, bool shouldDecode, char querySeparator = '?', char paramsSeparator = '&')
    {
        var pairs = new Dictionary<string, string>();
        string query = queryString ?? "";
        query = query[(query.IndexOf(querySeparator) + 1)..];
        if (query.Length == 0) return pairs;
        foreach (string pair in query.Split(paramsSeparator))
        {
            string[] parts = pair.Split('=');
            pairs.Add(Decode(parts[0]), parts.Length == 2 ? Decode(parts[1]) : "");
        }
        return pairs;

        string Decode(string text) => shouldDecode ? Tools.UrlDecode(text) : text;
    }

    /// <summary>Null without any pair.</summary>
    public static string? ToQueryString(IEnumerable<KeyValuePair<string, string>>? pairs, bool uriEscape)
    {
        string query = string.Join('&', (pairs ?? []).Select(pair => $"{Encode(pair.Key)}={Encode(pair.Value)}"));
        return query.Length > 0 ? query : null;

        string Encode(string text) => uriEscape ? Tools.UrlEncode(text) : text;
    }

    public static string? ToQueryString(JObject? members, bool uriEscape)
    {
        var pairs = members?.Properties()
            .Select(member => KeyValuePair.Create(member.Name, TextOf(member.Value)))
            .Where(pair => pair.Value.Length > 0);
        return ToQueryString(pairs, uriEscape);
    }

    /// <summary>A port that is free at this moment; 0 when there is none.</summary>
    public static int GetRandomUnusedPort()
    {
        try
        {
            using var listener = new TcpListener(IPAddress.Loopback, 0);
            listener.Start();
            return ((IPEndPoint)listener.LocalEndpoint).Port;
        }
        catch (SocketException)
        {
            return 0;
        }
    }

    /// <summary>The path's own pairs, the caller's, then the session: it may not be named twice.</summary>
    static OrderedDictionary<string, string> Query<TRequestData>(ApiRequest<TRequestData> request)
    {
        var pairs = new OrderedDictionary<string, string>();
        if (request.Path.Contains('?'))
            foreach (var (key, value) in ParseQueryString(request.Path, shouldDecode: false)) pairs.Add(key, value);
        foreach (var (key, value) in request.AdditionalQuery ?? []) pairs.Add(key, value);
        if (request.Session?.SessionId is { Length: > 0 } id && !request.Path.Contains(KinlayConstants.ApiRequests.AUTH_REQUEST)) pairs.Add("sid", id);
        return pairs;
    }

    static string TextOf(JToken value) => value.Type switch
    {
        JTokenType.Object or JTokenType.Array => "",
        JTokenType.Boolean => (bool)value ? "1" : "0",
        _ => value.ToString(),
    };
}

/// <summary>One reply as it was understood: an error, data, or neither when it was empty.</summary>
public readonly record struct ParseResponseResult<T>(ApiError? Error, T? Data);
