using System.Text.RegularExpressions;
using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>
/// The backend is reachable under two domains. Finds once for each run the one that answers, and moves host names on a known domain to it.
/// </summary>
public sealed partial class MarloCheckDomainAvailability(IRequestResponseManager http, Preferences preferences) : IDefaultBindGlobal
{
    const string PLAY_PREF_KEY = "MarloCheckDomainAvailability_Key";

    static readonly string[] validDomains = [DEFAULT_DOMAIN, RESERVE_DOMAIN];
    static readonly TimeSpan probeTimeout = TimeSpan.FromSeconds(10);

    MarloTask<string>? search;

    public static string DEFAULT_DOMAIN => ServiceAddress.Hosts.DefaultDomain;
    public static string RESERVE_DOMAIN => ServiceAddress.Hosts.ReserveDomain;
    public static string PROJECT_NAME => ServiceAddress.Hosts.AccountLabel;

    /// <summary>None until a search has ended.</summary>
    public string? ResultDomain { get; private set; }

    /// <summary>All callers share one search.</summary>
    public MarloTask<string> Search() => search ??= Find();

    public static bool HostIsValidMarloDomain(string host) => validDomains.Any(host.EndsWith);

    /// <summary>Development hosts stay where they are.</summary>
    public Uri NormalizeHostDomain(Uri uri) =>
        ResultDomain is { } found && HostIsValidMarloDomain(uri.Host) && !uri.Host.Split('.').Contains("dev")
            ? new UriBuilder(uri) { Host = Domain.Replace(uri.Host, found) }.Uri
            : uri;

    /// <summary>The next search begins anew.</summary>
    public void ResetAndForget()
    {
        search = null;
        ResultDomain = null;
        preferences.Delete(PLAY_PREF_KEY);
    }

    async MarloTask<string> Find()
    {
        string last = preferences.GetText(PLAY_PREF_KEY);
        preferences.Delete(PLAY_PREF_KEY);
        foreach (string domain in validDomains.OrderByDescending(domain => domain == last))
        {
            if (!await Answers(domain)) continue;
            preferences.Set(PLAY_PREF_KEY, domain);
            return ResultDomain = domain;
        }
        EngineConsole.Log("No backend domain answers, the default one is used");
        return ResultDomain = DEFAULT_DOMAIN;
    }

    async MarloTask<bool> Answers(string domain)
    {
        using var probe = new CancellationTokenSource();
        try
        {
            string address = $"https://{PROJECT_NAME}.{domain}/s/check_domain_availability.json?nocache={Random.Shared.Next()}";
            var request = new HttpRequest(HttpMethod.Get, new(address));
            var response = await http.RegisterRequest(request, probe.Token).OrTimeout(probeTimeout);
            return (int?)JObject.Parse(response.Body?.AsText() ?? "")["ok"] == 1;
        }
        catch (Exception error)
        {
            probe.Cancel();
            EngineConsole.Log($"The backend domain {domain} does not answer: {error.Message}");
            return false;
        }
    }

    [GeneratedRegex(@"\w+\.\w+$")]
    static partial Regex Domain { get; }
}
