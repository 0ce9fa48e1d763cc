using System.Net;
using System.Net.Http.Headers;

using Pairs = System.Collections.Generic.IEnumerable<System.Collections.Generic.KeyValuePair<string, string>>;

namespace Quillfen.Network.Http;

/// <summary>Queries, and what a response holds.</summary>
public static class HttpUtils
{
    static readonly string[] stringContentTypes =
    [
        "application/json", "application/ld+json", "application/xml",
        "text/css", "text/csv", "text/html", "text/javascript(obsolete)", "text/plain", "text/xml",
    ];

    public static Uri AddQuery(this Uri uri, Pairs pairs) => WithQuery(uri, ParseQueryString(uri.Query), pairs);

    /// <summary>Replaces pairs that have the same keys.</summary>
    public static Uri AddQueryUnique(this Uri uri, Pairs pairs) =>
        WithQuery(uri, ParseQueryString(uri.Query).Where(old => pairs.All(pair => pair.Key != old.Key)), pairs);

    public static void AddQuery(this HttpRequest request, Pairs pairs) => request.Uri = request.Uri.AddQuery(pairs);
    public static void AddQueryUnique(this HttpRequest request, Pairs pairs) => request.Uri = request.Uri.AddQueryUnique(pairs);

    public static void AddHeaders(this HttpRequest request, Pairs headers)
    {
        foreach (var (name, value) in headers) request.Headers[name] = value;
    }

    /// <summary>None without a body.</summary>
    public static string? AsyncContentAsText(this HttpRequest? request) => request?.Body?.AsText();

    /// <summary>None without a body.</summary>
    public static string? AsyncContentAsText(this HttpResponse? response) => response?.Body?.AsText();

    /// <summary>None without pairs. Of two with one key the later holds.</summary>
    public static Dictionary<string, string>? ParseQueryStringToDictionary(string? text)
    {
        var values = new Dictionary<string, string>();
        foreach (var (key, value) in ParseQueryString(text)) values[key] = value;
        return values.Count > 0 ? values : null;
    }

    /// <summary>Nothing is unescaped; a piece that is no plain pair has an empty value.</summary>
    public static List<KeyValuePair<string, string>> ParseQueryString(string? text)
    {
        string query = text?[(text.IndexOf('?') + 1)..] ?? "";
        if (query.Length == 0) return [];
        var pieces = query.Split('&').Select(piece => piece.Split('='));
        return [.. pieces.Select(parts => KeyValuePair.Create(parts[0], parts.Length == 2 ? parts[1] : ""))];
    }

    public static string ToQueryString(Pairs pairs, bool uriEscape) =>
        string.Join('&', pairs.Select(pair => uriEscape ? $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}" : $"{pair.Key}={pair.Value}"));

    /// <summary>True unless the body is known to be text.</summary>
    public static bool HasByteContent(this HttpResponse response)
    {
        if (response.Body == null) return false;
        string? contentType = response.Body.ContentType ?? response.Headers.GetValueOrDefault("ContentType");
        bool isText = MediaTypeHeaderValue.TryParse(contentType, out var type) && stringContentTypes.Contains(type.MediaType);
        return !isText;
    }

    /// <summary>Null for a success, else the status and the reason.</summary>
    public static string? HttpErrorMessage(this HttpResponse response)
    {
        if (response.IsSuccess) return null;
        string status = StatusName(response.Status);
        return string.IsNullOrEmpty(response.Reason) ? status : $"{status}: {response.Reason}";
    }

    /// <summary>The platform has two names for most redirects, and later statuses are better known by their numbers.</summary>
    static string StatusName(int status) => status switch
    {
        300 => "MultipleChoices",
        301 => "MovedPermanently",
        302 => "Found",
        303 => "SeeOther",
        307 => "TemporaryRedirect",
        100 or 101 or (>= 304 and <= 306) or (>= 400 and <= 417) or 426 or (>= 500 and <= 505) => $"{(HttpStatusCode)status}",
        _ => $"{status}",
    };

    static Uri WithQuery(Uri uri, Pairs old, Pairs added)
    {
        if (!added.Any()) return uri;
        var escaped = added.Select(pair => KeyValuePair.Create(Uri.EscapeDataString(pair.Key), Uri.EscapeDataString(pair.Value)));
        string query = ToQueryString(old.Concat(escaped), uriEscape: false);
        return new UriBuilder(uri) { Query = query }.Uri;
    }
}
