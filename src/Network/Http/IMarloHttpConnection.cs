using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>Calls to the maker's backend: addressed, signed, marked with the sandbox and sent to the domain that answers.</summary>
public interface IMarloHttpConnection : IRequestResponseManager, IUriFormatter
{
    MarloTask<HttpResponse> RegisterRequestJson(string uriString, string json, CancellationToken token = default);

    /// <summary>The data goes into the body of a post, else into the query.</summary>
    MarloTask<HttpResponse> RegisterRequest(
        string uriString, IReadOnlyCollection<KeyValuePair<string, string>>? data = null,
        HttpMethod? forceHttpMethod = null, CancellationToken token = default);
}
