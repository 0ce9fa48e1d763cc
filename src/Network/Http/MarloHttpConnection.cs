/*
 * Prepares calls to the backend and hands them to an inner connection. The overloads that take an
 * address build a request; the one that takes a request then adds the cookie, signs backend calls,
 * waits for the domain search if the host is on a known domain, and moves the host to the domain
 * found. The uri formatter holds the environment, whose hosts decide which requests get the cookie
 * and the signature; without an environment they get neither.
 */
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <inheritdoc cref="IMarloHttpConnection"/>
public sealed class MarloHttpConnection(
    IRequestResponseManager httpManager, MarloCheckDomainAvailability domains, IUriFormatter? uriFormatter = null)
    : IMarloHttpConnection
{
    const string cookieHeader = "Cookie", cookiePrefix = "tavor_dsand";

    readonly IUriFormatter uriFormatter = uriFormatter ?? new MarloUriFormatter(domains);
    string? cookie;

    public MarloHttpEnvironment? Environment
    {
        get => uriFormatter.Environment;
        set
        {
            uriFormatter.Environment = value;
            if (string.IsNullOrEmpty(value?.Sandbox)) return;
            string project = string.IsNullOrEmpty(value.ProjectIdent) ? "" : $".{value.ProjectIdent.ToLowerInvariant()}";
            // ProjectIdent "Abc" and Sandbox "s1" give "tavor_dsand.abc=s1;". The text is built
            // only on assignment, so a later change of Sandbox within the same environment object
            // does not reach it.
            cookie = $"{cookiePrefix}{project}={value.Sandbox};";
        }
    }

    /// <summary>The given connection if it is one to the backend, else a new one over it or over a logging one.</summary>
    public static IMarloHttpConnection Over(IRequestResponseManager? http, MarloCheckDomainAvailability domains) =>
        http as IMarloHttpConnection ?? new MarloHttpConnection(http ?? new EngineHttpConnectionWithLogging(), domains);

    public Uri FormatUri(string uriString) => uriFormatter.FormatUri(uriString);

    public MarloTask<HttpResponse> RegisterRequestJson(string uriString, string json, CancellationToken token = default) =>
        RegisterRequest(new HttpRequest(HttpMethod.Post, FormatUri(uriString), HttpBody.Json(json)), token);

    public MarloTask<HttpResponse> RegisterRequest(
        string uriString, IReadOnlyCollection<KeyValuePair<string, string>>? data = null,
        HttpMethod? forceHttpMethod = null, CancellationToken token = default)
    {
        var uri = FormatUri(uriString);
        // Unless the caller forces a method, backend calls are posts, even without data, and
        // static files or foreign hosts are fetched with a get.
        var method = forceHttpMethod ?? (IsBackendCall(uri) ? HttpMethod.Post : HttpMethod.Get);
        var request = data is not { Count: > 0 } ? new HttpRequest(method, uri)
            : method != HttpMethod.Post ? new(method, uri.AddQueryUnique(data))
            : new(method, uri, HttpBody.Text(HttpUtils.ToQueryString(data, uriEscape: true), "application/x-www-form-urlencoded"));
        return RegisterRequest(request, token);
    }

    public async MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
    {
        AddCookie(request);
        if (IsBackendCall(request.Uri)) Sign(request);
        if (domains.HostIsValidMarloDomain(request.Uri))
        {
            // The search must end first, as NormalizeHostDomain changes nothing while no result is
            // known. Its probes go through the inner connection, because a probe sent through this
            // one would wait for the search it belongs to. The token is not passed, since other
            // callers share the search.
            await domains.Search(httpManager);
            request.Uri = domains.NormalizeHostDomain(request.Uri);
        }
        return await httpManager.RegisterRequest(request, token);
    }

    public void CancelAllRequests() => httpManager.CancelAllRequests();

    /// <summary>
    /// Static files on the backend's own host do not count, so they are neither signed nor posted
    /// by default.
    /// </summary>
    bool IsBackendCall(Uri uri) => IsHost(uri, Environment?.Host) && !uri.IsStaticHostResource();

    /// <summary>The same host under either of the maker's domains.</summary>
    bool IsHost(Uri uri, string? host) =>
        !string.IsNullOrEmpty(host)
        && domains.NormalizeHostDomain(uri).Authority == domains.NormalizeHostDomain(new Uri($"{uri.Scheme}://{host}")).Authority;

    void AddCookie(HttpRequest request)
    {
        if (cookie == null || (!IsHost(request.Uri, Environment?.Host) && !IsHost(request.Uri, Environment?.StaticHost))) return;
        // An equal cookie is accepted, so a request that already went through here can be sent
        // again.
        if (request.Headers.TryGetValue(cookieHeader, out string? present) && present != cookie)
            throw new InvalidOperationException("Cookies for marlo server requests should be set automatically from Marlo.Data.Core.Sandbox");
        request.Headers[cookieHeader] = cookie;
    }

    void Sign(HttpRequest request)
    {
        // Environment is not null here: IsBackendCall holds only with a host set. Empty values are
        // left out, and the pairs replace those of the same key, so signing twice leaves one
        // signature.
        KeyValuePair<string, string?>[] signature = [new("request_auth", Environment!.RequestAuth), new("version", Environment.BuildVersion)];
        var known = signature
            .Where(pair => !string.IsNullOrEmpty(pair.Value))
            .Select(pair => KeyValuePair.Create(pair.Key, pair.Value!));
        request.AddQueryUnique(known);
    }
}
