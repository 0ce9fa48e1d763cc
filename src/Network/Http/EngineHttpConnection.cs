using System.Net;
using System.Net.Http.Headers;
using Engine;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>HTTP over the platform's client. The transfer runs beside the game's thread, its end is told there.</summary>
public sealed class EngineHttpConnection(HttpSettings settings) : IRequestResponseManager, IDisposable, IDefaultBindGlobal
{
    HttpClient following = MakeClient(followsRedirects: true), stopping = MakeClient(followsRedirects: false);
    CancellationTokenSource executing = new();
    bool disposed;

    public EngineHttpConnection() : this(HttpSettings.Default) { }

    public MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        ArgumentNullException.ThrowIfNull(request);
        if (request.Body is { Bytes.Length: > 0, ContentType: null }) throw new ArgumentException("A request's body needs a content type");
        var cancelling = CancellationTokenSource.CreateLinkedTokenSource(token, executing.Token);
        var source = new MarloTaskCompletionSource<HttpResponse>(cancelling.Token);
        if (!cancelling.IsCancellationRequested) Send(request, source, cancelling);
        return source.ResultTask;
    }

    public void CancelAllRequests()
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        var cancelled = executing;
        executing = new();
        cancelled.Cancel();
    }

    /// <summary>
    /// The next calls open new connections. After a sleep or in another network the other end of a kept one is gone without a word,
    /// and a call over it would wait for its whole time. What is under way goes on.
    /// </summary>
    public void ForgetConnections()
    {
        following = MakeClient(followsRedirects: true);
        stopping = MakeClient(followsRedirects: false);
    }

    public void Dispose()
    {
        if (disposed) return;
        CancelAllRequests();
        disposed = true;
    }

    async void Send(HttpRequest request, MarloTaskCompletionSource<HttpResponse> source, CancellationTokenSource cancelling)
    {
#pragma warning disable RS0030 // A file would take a frame for each of its pieces.
        var response = await Task.Run(() => Transfer(request, cancelling.Token));
#pragma warning restore RS0030
        source.TrySetValue(response);
        cancelling.Dispose();
    }

    async Task<HttpResponse> Transfer(HttpRequest request, CancellationToken token)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        limit.CancelAfter(request.IsDownload ? settings.ProgressTimeout : settings.RequestTimeout);
        try
        {
            using var message = Build(request);
            var client = request.StopsAtRedirect ? stopping : following;
            var content = message.Content as BoundContent;
            using var answer = await client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, limit.Token);
            content?.ExpectHost(); // Some redirects drop the body and go on without it.
            var bytes = new MemoryStream();
            await using var arriving = await answer.Content.ReadAsStreamAsync(limit.Token);
            byte[] buffer = new byte[1 << 16];
            while (await arriving.ReadAsync(buffer, limit.Token) is > 0 and var count)
            {
                bytes.Write(buffer, 0, count);
                if (answer.Content.Headers.ContentLength is { } length) request.Progress = (float)bytes.Length / length;
                if (request.IsDownload) limit.CancelAfter(settings.ProgressTimeout);
            }
            return Make(request, answer, bytes.ToArray());
        }
        catch (Exception error)
        {
            return new(request, 0, reason: limit.IsCancellationRequested ? "The time for the request ran out" : Explain(error));
        }
    }

    /// <summary>Cookies are plain headers here, and the time limits are our own.</summary>
    static HttpClient MakeClient(bool followsRedirects)
    {
        var handler = new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = followsRedirects, Proxy = SystemProxy.PastLoopback };
        return new(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }

    static HttpRequestMessage Build(HttpRequest request)
    {
        var message = new HttpRequestMessage(request.Method, request.Uri);
        if (request.Body is { Bytes.Length: > 0 } body)
        {
            message.Content = new BoundContent(body.Bytes, message);
            message.Content.Headers.ContentType = MediaTypeHeaderValue.Parse(body.ContentType!);
        }
        foreach (var (name, value) in request.Headers) message.Headers.TryAddWithoutValidation(name, value);
        return message;
    }

    /// <summary>An error's own message often names only what has failed; the reason is in those within it.</summary>
    static string Explain(Exception error)
    {
        string text = error.Message;
        for (var cause = error.InnerException; cause != null; cause = cause.InnerException)
            if (!text.Contains(cause.Message)) text += $" {cause.Message}";
        return text;
    }

    static HttpResponse Make(HttpRequest request, HttpResponseMessage answer, byte[] bytes)
    {
        HttpBody? body = bytes.Length > 0 ? new(bytes, answer.Content.Headers.ContentType?.ToString()) : null;
        var response = new HttpResponse(request, (int)answer.StatusCode, body, answer.ReasonPhrase);
        foreach (var (name, values) in answer.Headers.Concat(answer.Content.Headers)) response.Headers[name] = string.Join(", ", values);
        return response;
    }

    /// <summary>It may hold a login, so no redirect takes it to another host.</summary>
    sealed class BoundContent(byte[] bytes, HttpRequestMessage message) : ByteArrayContent(bytes)
    {
        readonly string host = message.RequestUri!.Authority;

        /// <summary>A redirect changes the message's address, then sends it again.</summary>
        public void ExpectHost()
        {
            string target = message.RequestUri!.Authority;
            if (target != host) throw new HttpRequestException($"The request was redirected to {target}, which is not to answer it");
        }

        protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            ExpectHost();
            return base.SerializeToStreamAsync(stream, context);
        }
    }
}
