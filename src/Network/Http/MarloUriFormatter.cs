using System.Text.RegularExpressions;
using Quillfen.Stratum.Logging;

namespace Quillfen.Network.Http;

/// <summary>Completes the addresses of backend calls: those of resources go to the static host, all others to the backend.</summary>
public sealed partial class MarloUriFormatter(MarloCheckDomainAvailability domains)
{
    public MarloHttpEnvironment? Environment { get; set; }

    public Uri FormatUri(string uriString)
    {
        if (uriString.Length == 0) throw new ArgumentException("Sending an empty uriString to the FormatUri method!");
        if (uriString.StartsWith("http") && Uri.TryCreate(uriString, UriKind.Absolute, out var absolute)) return domains.NormalizeHostDomain(absolute);
        string text = uriString.StartsWith("//") ? uriString[2..] : uriString;
        if (text[0] != '/' && !text.Contains('.'))
        {
            EngineConsole.LogWarning($"MarloUriFormatter.FormatUri WRONG SHORTENED FORM!!! Please change {text} to /{text}");
            text = $"/{text}";
        }
        if (text[0] == '/') text = HostFor(text) + text;
        return domains.NormalizeHostDomain(new Uri($"{Environment?.Scheme ?? Uri.UriSchemeHttp}://{RemoveExtraSlashes(text)}"));
    }

    public static bool IsStaticHostResource(string path) =>
        !path.StartsWith("/s/revision") && !path.StartsWith("/s/kinlay.json") && (path.StartsWith("/s/") || path.StartsWith("/m/") || path.EndsWith(".lng"));

    string HostFor(string path)
    {
        if (Environment == null) throw new UriFormatException($"Exception while formatting request '{path}'. Set Environment before calling FormatUri");
        bool isStatic = IsStaticHostResource(path);
        string? host = isStatic ? Environment.StaticHost : Environment.Host;
        if (!string.IsNullOrEmpty(host)) return host;
        string setting = isStatic ? "StaticHost" : "Host";
        throw new InvalidOperationException($"Environment.{setting} must be set to format uri '{path}'");
    }

    static string RemoveExtraSlashes(string text)
    {
        int query = text.IndexOfAny(['?', '#']);
        return query < 0 ? Slashes.Replace(text, "/") : Slashes.Replace(text[..query], "/") + text[query..];
    }

    [GeneratedRegex("/{2,}")]
    static partial Regex Slashes { get; }
}
