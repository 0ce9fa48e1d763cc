using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Network.Http;
using static Quillfen.Kinlay.Common.KinlayConstants.ApiRequests;

namespace Quillfen.Kinlay.OAuth;

/// <summary>The addresses of a sign-in on a page.</summary>
public static class OAuthUtilities
{
    public const string LocalPath = "/local_oauth";

    public static string GetOAuthRedirectUri(bool isDev, string? sandbox, bool isUsingPostFormProxy)
    {
        string path = isUsingPostFormProxy ? LOGIN_SUCCESS_PROXY_REDIRECT : LOGIN_SUCCESS_REDIRECT;
        return ServiceAddress.Of(HttpExtentions.BuildHost(isDev, sandbox), path).AbsoluteUri;
    }

    public static string OAuthRedirectLocalhost(int port) => $"http://localhost:{port}{LocalPath}";

    /// <summary>Tells the account service's pages where to forward the answer.</summary>
    public static string OAuthRedirectLocalhostState(int port) => "redirtodaport=" + OAuthRedirectLocalhost(port);

    public static bool IsValidJson(string text)
    {
        try
        {
            JToken.Parse(text);
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public static string BuildOAuthUri(OAuthConnectionSettings settings)
    {
        var pairs = new OrderedDictionary<string, string> { ["client_id"] = settings.AppId ?? "" };
        if (settings.RedirectUrl != null) pairs["redirect_uri"] = settings.RedirectUrl;
        if (settings.Permissions is { Length: > 0 }) pairs["scope"] = string.Join(' ', settings.Permissions).Replace('+', ' ');
        if (settings.State != null) pairs["state"] = settings.State;
        pairs["response_type"] = settings.ResponseType == OAuthResponseType.Token ? "token" : "code";
        foreach (var (key, value) in settings.AdditionalQueryData ?? []) pairs[key] = value;

        string parameters = HttpExtentions.ToQueryString(pairs, uriEscape: true)!;
        var address = new UriBuilder(settings.AuthorizationUrl!);
        // A fragment that begins with B is a payload, and takes no parameters.
        if (address.Fragment.Length > 0 && !address.Fragment.StartsWith("#B", StringComparison.Ordinal)) address.Fragment += "&" + parameters;
        else address.Query = address.Query.Length > 0 ? $"{address.Query}&{parameters}" : parameters;
        return address.Uri.AbsoluteUri;
    }

    /// <summary>What the log may know of an address: query and fragment hold codes, tokens and the state.</summary>
    public static string ForLog(string? address) => (address ?? "").Split('?', '#')[0];
}
