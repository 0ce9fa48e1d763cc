using Engine;
using Newtonsoft.Json;

namespace Quillfen.Network.Http;

/// <summary>Where the maker's services are: each on its own host, or all of them on one local server.</summary>
public static class ServiceAddress
{
    public static ServiceHosts Hosts { get; } = JsonConvert.DeserializeObject<ServiceHosts>(Assets.Text("hosts")!)!;

    /// <summary>As "http://127.0.0.1:8100"; null when the services are on their own hosts.</summary>
    public static Uri? Local { get; set; }

    /// <param name="path">Begins with a slash and may hold a query.</param>
    public static Uri Of(string host, string path) => Local == null ? new($"https://{host}{path}") : new(Local, path);

    /// <summary>Whether a host that a server has named is on the machine of a local server without encryption.</summary>
    /// <param name="host">Perhaps with a port and a path.</param>
    public static bool IsPlain(string host) => Local?.Scheme == Uri.UriSchemeHttp && new Uri($"http://{host}").Host == Local.Host;
}
