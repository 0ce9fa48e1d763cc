/*
 * Builds HTTP requests for derived controllers and sends them through the IRequestResponseManager.
 * Get and Post create the request with Request, which lets SetHeaders fill in the headers, and
 * hand it to one of the two Send methods; both wait for the response in Answer. They differ on an
 * unsuccessful response: the untyped Send throws, while the typed one logs a warning and returns
 * false with a null body. Exceptions from RegisterRequest itself pass through both.
 */
using Engine;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;

namespace Halden.Common;

/// <summary>Plain downloads and posts. The typed calls never fail but tell whether they succeeded.</summary>
public abstract class BaseHTTPController
{
    // A body is expected even where nothing is to be said.
    const string emptyBody = "{                 }";

    [ZInject] readonly IRequestResponseManager requests = null!;

    protected Task<bool> Get(string address, CancellationToken token) => Send(Request(HttpMethod.Get, new(address)), token);
    protected Task<(bool Success, T? Body)> Get<T>(string address, CancellationToken token) where T : class => Get<T>(new Uri(address), token);
    protected Task<(bool Success, T? Body)> Get<T>(Uri uri, CancellationToken token) where T : class => Send<T>(Request(HttpMethod.Get, uri), token);

    protected Task<bool> Post(string address, string data, CancellationToken token) => Send(Request(HttpMethod.Post, new(address), data), token);
    /// <summary>
    /// Null or empty data becomes emptyBody here, while the untyped Post sends its data as given.
    /// </summary>
    protected Task<(bool Success, T? Body)> Post<T>(string address, string? data, CancellationToken token) where T : class =>
        Send<T>(Request(HttpMethod.Post, new(address), string.IsNullOrEmpty(data) ? emptyBody : data), token);

    protected async Task<bool> Send(HttpRequest request, CancellationToken token)
    {
        var response = await Answer(request, token);
        // The result is true or an HttpRequestException, so callers can't learn of a failure from
        // the bool.
        return response.IsSuccess ? true : throw new HttpRequestException(Failure(response));
    }

    /// <typeparam name="T">What the body is read as: bytes or text.</typeparam>
    protected async Task<(bool Success, T? Body)> Send<T>(HttpRequest request, CancellationToken token) where T : class
    {
        var response = await Answer(request, token);
        // T has to be byte[] or string: for other types the text is cast, which throws for a model
        // class. A missing body turns into an empty array or "", so success doesn't come with
        // null.
        if (response.IsSuccess) return (true, (T)(typeof(T) == typeof(byte[]) ? response.Body?.Bytes ?? [] : (object)(response.Body?.AsText() ?? "")));
        EngineConsole.LogWarning($"Failed to send request {request.Method} {request.Uri}\n{Failure(response)}");
        return (false, null);
    }

    /// <summary>
    /// Runs for each request built by Request, GET included. A request that a subclass creates
    /// itself and gives to Send doesn't pass through here.
    /// </summary>
    protected virtual void SetHeaders(HttpRequest request) => request.Headers["content-type"] = "application/json";

    async Task<HttpResponse> Answer(HttpRequest request, CancellationToken token)
    {
        EngineConsole.Log($"{request.Method} {request.Uri}");
        return await requests.RegisterRequest(request, token);
    }

    HttpRequest Request(HttpMethod method, Uri uri, string? data = null)
    {
        var request = new HttpRequest(method, uri, data is null ? null : HttpBody.Json(data)) { IsDownload = method == HttpMethod.Get };
        SetHeaders(request);
        return request;
    }

    /// <summary>
    /// Without a reason the status has to do, as in "HTTP status 404".
    /// </summary>
    static string Failure(HttpResponse response) => response.Reason ?? $"HTTP status {response.Status}";
}
