using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>
/// Calls to the maker's backend. It completes their addresses, signs them, adds the sandbox as a cookie and sends
/// them to the domain that answers.
/// </summary>
public interface IMarloHttpConnection : IRequestResponseManager, IUriFormatter
{
    MarloTask<HttpResponse> RegisterRequestJson(string uriString, string json, CancellationToken token = default);

    /// <summary>The data goes into the body of a post, else into the query.</summary>
    MarloTask<HttpResponse> RegisterRequest(
        string uriString, IReadOnlyCollection<KeyValuePair<string, string>>? data = null,
        HttpMethod? forceHttpMethod = null, CancellationToken token = default);
}
