namespace Quillfen.Network.Http;

/// <summary>The answer to one call. Status 0 says that none came, the reason then why.</summary>
public sealed class HttpResponse(HttpRequest request, int status, HttpBody? body = null, string? reason = null)
{
    public HttpRequest Request { get; } = request;
    public int Status { get; } = status;
    public string? Reason { get; } = reason;
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);
    public HttpBody? Body { get; } = body;

    public bool IsSuccess => Status is >= 200 and < 300;
}
