/*
 * Signs a client in and hands it a session. SignIn reads the JSON body, lets LoginReader turn it
 * into a proven login, finds or makes the account through AccountStore, and only then opens a
 * session, whose description ServerData writes out. Read and Answer are also used by the other
 * request handlers of this namespace, so a change to either reaches them too.
 */
using System.Security.Cryptography;
using Halden.Common;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Server.Host;
using Server.Players;

namespace Server.Accounts;

/// <summary>Signs players in.</summary>
public sealed class AccountService(
    AccountStore accounts, PlayerStore players, Sessions sessions, PriceCatalogue catalogue, LoginReader logins,
    DeveloperMode developerMode, TimeProvider time)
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
            // The order matters: the account is that of the first login that has one, so a
            // provider's own name wins over the device's guest. Names without an account are
            // linked to the result, while those that lead elsewhere stay for TakeAlong.
            var account = accounts.Visit([.. login.Names, .. login.Guests]);
            TakeAlong(login.Guests, account.Id);
            return Answer(request, OpenSession(account, login, request.Uri.Authority));
        }
        catch (Refusal refusal)
        {
            // A refusal goes out with status 200, and only the error object tells it from a
            // success. Other exceptions pass through.
            return Answer(request, new() { ["error"] = new JObject { ["code"] = refused, ["msg"] = refusal.Message } });
        }
    }

    /// <summary>
    /// When the sign-in with an account fails later, the device's guest is signed in. If he has never played, he shall then
    /// open the account's game, not an empty one.
    /// </summary>
    void TakeAlong(IReadOnlyList<string> guests, PlayerId kept)
    {
        // Say the sign-in gave 1005 and a guest leads to 1001. If no player is stored for 1001,
        // the guest leads to 1005 from now on and the sessions of 1001 end; otherwise the guest
        // keeps 1001.
        foreach (string guest in guests)
            if (accounts.Find([guest]) is { } game && game != kept && players.Find(game) == null)
            {
                accounts.Redirect(guest, kept);
                sessions.EndAll(game);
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
