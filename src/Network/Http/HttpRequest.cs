namespace Quillfen.Network.Http;

/// <summary>One call, as the client sends it and as the local server's functions receive it.</summary>
public sealed class HttpRequest(HttpMethod method, Uri uri, HttpBody? body = null)
{
    public HttpMethod Method { get; } = method;
    public Uri Uri { get; set; } = uri;
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);
    public HttpBody? Body { get; } = body;

    /// <summary>The bodies of this call carry credentials: they are logged by their length only.</summary>
    public bool IsSecret { get; init; }

    /// <summary>A file, which may take its time as long as something arrives.</summary>
    public bool IsDownload { get; init; }

    /// <summary>A redirect is the answer, and is not followed.</summary>
    public bool StopsAtRedirect { get; init; }

    /// <summary>The share of the answer that has arrived; it stays 0 when the answer does not tell its length.</summary>
    public float Progress { get; internal set; }
}
