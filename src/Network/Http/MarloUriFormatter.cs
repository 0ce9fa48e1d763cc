/*
 * Turns what callers write into an absolute address. One with a scheme only has its domain
 * normalized; otherwise FormatUri puts a host before a path, adds the environment's scheme,
 * collapses repeated slashes, drops the port except for local servers, and then normalizes the
 * domain.
 */
using System.Text.RegularExpressions;
using Quillfen.Stratum.Logging;

namespace Quillfen.Network.Http;

/// <summary>Completes the addresses of backend calls: those of resources go to the static host, all others to the backend.</summary>
public sealed partial class MarloUriFormatter(MarloCheckDomainAvailability domains) : IUriFormatter
{
    public MarloHttpEnvironment? Environment { get; set; }

    public Uri FormatUri(string uriString)
    {
        if (string.IsNullOrEmpty(uriString)) throw new ArgumentException("Sending an empty uriString to the FormatUri method!");
        if (Scheme.IsMatch(uriString)) return domains.NormalizeHostDomain(new Uri(uriString));
        string text = uriString.StartsWith("//") ? uriString[2..] : uriString;
        // A dot without a leading slash means that the text begins with a host, as in
        // "img.example.com/a"; only a text without any dot is taken for a path that lacks its
        // slash.
        if (text[0] != '/' && !text.Contains('.'))
        {
            EngineConsole.LogWarning($"MarloUriFormatter.FormatUri WRONG SHORTENED FORM!!! Please change {text} to /{text}");
            text = $"/{text}";
        }
        if (text[0] == '/') text = HostFor(text) + text;
        // A text that names its own host works without an environment and then gets http. The
        // scheme is added after the slashes are collapsed, which would otherwise damage its "://".
        var uri = new Uri($"{Environment?.Scheme ?? Uri.UriSchemeHttp}://{RemoveExtraSlashes(text)}");
        return domains.NormalizeHostDomain(WithDefaultPort(uri));
    }

    /// <summary>The maker's hosts listen on the ports of their schemes; only a local server has one of its own.</summary>
    static Uri WithDefaultPort(Uri uri) =>
        uri.IsLoopback || uri.Host == ServiceAddress.Local?.Host ? uri : new UriBuilder(uri) { Port = -1 }.Uri;

    string HostFor(string path)
    {
        if (Environment == null) throw new UriFormatException($"Exception while formatting request '{path}'. Set Environment before calling FormatUri");
        bool isStatic = MarloHttpConnectionExtensions.IsStaticHostResource(path);
        string? host = isStatic ? Environment.StaticHost : Environment.Host;
        if (!string.IsNullOrEmpty(host)) return host;
        string setting = isStatic ? "StaticHost" : "Host";
        throw new InvalidOperationException($"Environment.{setting} must be set to format uri '{path}'");
    }

    static string RemoveExtraSlashes(string text)
    {
        // The query and fragment stay as written: "h.com//a//b?u=c//d" becomes "h.com/a/b?u=c//d".
        int query = text.IndexOfAny(['?', '#']);
        return query < 0 ? Slashes.Replace(text, "/") : Slashes.Replace(text[..query], "/") + text[query..];
    }

    [GeneratedRegex(@"^\w+://")]
    static partial Regex Scheme { get; }

    [GeneratedRegex("/{2,}")]
    static partial Regex Slashes { get; }
}
