using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Accounts;

/// <summary>Signs players in.</summary>
public sealed class AccountService(
    AccountStore accounts, Sessions sessions, PriceCatalogue catalogue, LoginReader logins, DeveloperMode developerMode,
    TimeProvider time)
{
    const int refused = 1;

    /// <summary>Everybody is asked for consent before the first sign-in.</summary>
    [Serves("/v4/gdpr")]
    public HttpResponse CheckConsent(HttpRequest request) => Answer(request, new() { ["gdpr_enabled"] = true });

    [Serves("/v3/auth")]
    public HttpResponse SignIn(HttpRequest request)
    {
        if (Read(request) is not { } data) return new(request, 400);
        try
        {
            var login = logins.Read(data);
            return Answer(request, OpenSession(accounts.Visit([.. login.Names, .. login.Guests]), login, request.Uri.Authority));
        }
        catch (Refusal refusal)
        {
            return Answer(request, new() { ["error"] = new JObject { ["code"] = refused, ["msg"] = refusal.Message } });
        }
    }

    /// <param name="host">Where the client has found the service.</param>
    internal JObject OpenSession(Account account, Login login, string host)
    {
        string authorization = RandomNumberGenerator.GetHexString(64, lowercase: true);
        string sid = RandomNumberGenerator.GetHexString(32, lowercase: true);
        sessions.Open(authorization, new(account.Id) { Host = host, Sid = sid });
        long now = time.GetUtcNow().ToUnixTimeSeconds();
        return new ServerData(host, account, login, authorization, sid, catalogue.DescribeService(), now, developerMode.IsOn).ToJson();
    }

    internal static JObject? Read(HttpRequest request)
    {
        try
        {
            return Tools.JSONDeserialize<JToken>(request.Body?.AsText()) as JObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    internal static HttpResponse Answer(HttpRequest request, JObject reply) =>
        new(request, 200, HttpBody.Json(reply.ToString(Formatting.None)));
}
