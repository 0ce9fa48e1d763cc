using System.Text.RegularExpressions;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

/// <summary>
/// The backend is reachable under two domains. Finds at each start and restart the one that answers, and moves host names on a known
/// domain to it.
/// </summary>
public sealed partial class MarloCheckDomainAvailability(IRequestResponseManager http, Preferences preferences) : IDefaultBindGlobal
{
    const string PLAY_PREF_KEY = "MarloCheckDomainAvailability_Key";

    static readonly TimeSpan probeTimeout = TimeSpan.FromSeconds(10);

    List<string> validDomains = DefaultValidDomains;
    CancellationTokenSource searching = new();
    MarloTask<string>? search;

    public static string DEFAULT_DOMAIN => ServiceAddress.Hosts.DefaultDomain;
    public static string RESERVE_DOMAIN => ServiceAddress.Hosts.ReserveDomain;
    public static string PROJECT_NAME => ServiceAddress.Hosts.AccountLabel;
    public static List<string> DefaultValidDomains => [DEFAULT_DOMAIN, RESERVE_DOMAIN];

    /// <summary>None until a search has ended.</summary>
    public string? ResultDomain { get; private set; }

    /// <summary>All callers share one search.</summary>
    /// <param name="httpManager">Sends the probes, unless it is one that would wait for this very search.</param>
    public MarloTask<string> Search(IRequestResponseManager? httpManager = null)
    {
        if (search != null)
        {
            Log(search.Status == MarloTaskStatus.Pending ? "Task already in progress. Waiting..." : "Domain calculated, returning cached.");
            return search;
        }
        EngineConsole.Log("MarloCheckDomainAvailability.Search()");
        if (httpManager is null or IMarloHttpConnection) httpManager = new EngineHttpConnectionWithLogging(existingConnection: http);
        search = Find(httpManager, searching.Token);
        return search;
    }

    /// <summary>
    /// The next call searches again, and asks the domain that answered last first. That one stays the result when none answers:
    /// after a sleep the network may not be back yet. A search that is under way goes on.
    /// </summary>
    public void ForgetSearch()
    {
        if (search?.Status != MarloTaskStatus.Pending) search = null;
    }

    /// <summary>Adds domains that are tried after the known ones.</summary>
    public void AddDomains(params string?[] domains) =>
        validDomains = [.. validDomains.Union(domains.OfType<string>().Where(domain => domain != ""))];

    public bool HostIsValidMarloDomain(Uri uri) => validDomains.Any(uri.Host.EndsWith);

    /// <param name="host">An address or a bare host name.</param>
    public bool HostIsValidMarloDomain(string? host)
    {
        if (host == null) return false;
        if (Parse(host) is { } uri) return HostIsValidMarloDomain(uri);
        Log($"HostIsValidMarloDomain: invalid uri {host}. Returning false.");
        return false;
    }

    /// <summary>Development hosts stay where they are.</summary>
    public Uri NormalizeHostDomain(Uri uri)
    {
        if (ResultDomain is not { } found || !HostIsValidMarloDomain(uri)) return uri;
        bool stays = uri.Host.EndsWith(found) || uri.Host.Split('.').Contains("dev");
        return stays ? uri : new UriBuilder(uri) { Host = Domain.Replace(uri.Host, found) }.Uri;
    }

    /// <summary>The same for an address or a bare host name; all but the host stays as it was written.</summary>
    public string? NormalizeHostDomain(string? url)
    {
        if (url == null || ResultDomain == null) return url;
        if (Parse(url) is { } uri) return Host.Replace(url, match => match.Groups["start"].Value + NormalizeHostDomain(uri).Host);
        Log($"NormalizeHostDomain: invalid uri {url}. Returning as is.");
        return url;
    }

    /// <summary>A running search is cancelled, and the next one begins anew with the built-in domains.</summary>
    public void ResetAndForget()
    {
        Log("Resetting task.");
        var ended = searching;
        searching = new();
        search = null;
        validDomains = DefaultValidDomains;
        ResultDomain = null;
        preferences.Delete(PLAY_PREF_KEY);
        ended.Cancel();
    }

    async MarloTask<string> Find(IRequestResponseManager prober, CancellationToken token)
    {
        string last = preferences.GetText(PLAY_PREF_KEY);
        preferences.Delete(PLAY_PREF_KEY);
        foreach (string domain in validDomains.OrderByDescending(domain => domain == last))
        {
            string? failure = await Probe(domain, prober, token);
            if (token.IsCancellationRequested) Log("Task was cancelled.");
            token.ThrowIfCancellationRequested();
            if (failure != null)
            {
                Log($"Domain {domain} failed.{failure}");
                continue;
            }
            Log($"Returning {domain} domain.");
            preferences.Set(PLAY_PREF_KEY, domain);
            ResultDomain = domain;
            return domain;
        }
        Log($"Non of domains is available, returning {ResultDomain ?? "default"}.");
        ResultDomain ??= DEFAULT_DOMAIN;
        return ResultDomain;
    }

    /// <summary>Why the domain is of no use, for the log; none when it answers.</summary>
    static async MarloTask<string?> Probe(string domain, IRequestResponseManager prober, CancellationToken token)
    {
        using var probe = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            string address = $"https://{PROJECT_NAME}.{domain}/s/check_domain_availability.json?nocache={Random.Shared.Next()}";
            var request = new HttpRequest(HttpMethod.Get, new(address));
            var response = await prober.RegisterRequest(request, probe.Token).OrTimeout(probeTimeout);
            return response.AsyncContentAsText() switch
            {
                null => " Error getting content.",
                "" => " Response is empty.",
                var text => (int?)JObject.Parse(text)["ok"] == 1 ? null : " Response is json, but not as extected.",
            };
        }
        catch (JsonReaderException)
        {
            return " Response is not a json.";
        }
        catch (Exception error)
        {
            probe.Cancel();
            return $"\n{nameof(MarloCheckDomainAvailability)}: Exception={error}";
        }
    }

    static void Log(string line) => EngineConsole.Log($"MarloCheckDomainAvailability: {line}");

    static Uri? Parse(string text)
    {
        string start = Host.Match(text).Groups["start"].Value;
        return Uri.TryCreate($"http://{text[start.Length..]}", UriKind.Absolute, out var uri) ? uri : null;
    }

    [GeneratedRegex(@"\w+\.\w+$")]
    static partial Regex Domain { get; }

    [GeneratedRegex(@"^(?<start>(\w+:)?//)?[^:/\n?#$]+")]
    static partial Regex Host { get; }
}
