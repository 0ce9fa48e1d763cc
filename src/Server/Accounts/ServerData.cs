/*
 * Turns a fresh session into the JSON reply that AccountService sends after a sign-in. ToJson lays
 * out the whole reply and takes the parts about the user and the session from the smaller methods,
 * with the login's provider nested inside the session. It has to run after the session was opened,
 * as it only repeats the sid and authorization it is given.
 */
using System.Security.Cryptography;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Server.Accounts;

/// <summary>All that a signed-in client has to know: where the servers are, who the player is, and the session.</summary>
/// <param name="Host">Where the client has found the account service: all others are there too.</param>
sealed record ServerData(
    string Host, Account Account, Login Login, string Authorization, string Sid, JObject PaymentService, long Now,
    bool IsDeveloperMode)
{
    const string version = "1.0.0";

    /// <summary>
    /// The one host serves for all addresses, and each backend is listed under its enum name with
    /// its number as text. The usuid is drawn anew on each call, so two replies for the same
    /// account differ.
    /// </summary>
    public JObject ToJson() => new()
    {
        ["dev"] = IsDeveloperMode,
        ["now"] = Now,
        ["host"] = Host,
        ["static_host"] = Host,
        ["secure"] = false,
        ["project"] = new JObject
        {
            ["backends"] = new JObject(new[] { BackEnum.Game, BackEnum.UserInfo, BackEnum.Jackpot, BackEnum.Guilds }.Select(
                back => new JProperty(back.ToString(), new JObject { ["host"] = "ws://" + Host, ["id"] = back.ToString("d") }))),
            ["realm"] = "local",
            ["usuid"] = RandomNumberGenerator.GetInt32(1, int.MaxValue),
            ["partner"] = "",
            ["client_min_version"] = version,
            ["client_last_version"] = version,
            ["regdate"] = Account.Registered,
            ["visits"] = Account.Visits,
        },
        ["social"] = new JObject { ["user"] = User(), ["payment"] = new JObject { ["products"] = new JObject() }, ["auth"] = Session() },
    };

    /// <summary>
    /// Both ids are the account's own number, which is why SocialCalls can look up profiles by
    /// either in the same way.
    /// </summary>
    JObject User() => new() { ["id"] = Account.Id.ToString(), ["ext_id"] = Account.Id.ToString() };

    JObject Provider()
    {
        var provider = new JObject { ["id"] = (int)Login.Provider };
        // Guests and the fake network bring no data, and then the key is left out instead of being
        // null. Practice logins carry their token here.
        if (Login.ProviderData != null) provider["data"] = Login.ProviderData;
        return provider;
    }

    JObject Session() => new()
    {
        ["sid"] = Sid,
        ["distr"] = (int)Distribution.NATIVE,
        ["platform"] = (int)Platform.ANDROID,
        ["request_auth"] = Authorization,
        ["project"] = new JObject { ["id"] = "1", ["name"] = "Brindle", ["ident"] = "brindle" },
        ["instance"] = new JObject { ["id"] = "1", ["host"] = Host },
        ["application"] = new JObject { ["id"] = "1", ["ext_id"] = "", ["provider"] = Provider() },
        ["user"] = User(),
        ["payment_services"] = new JArray(PaymentService),
    };
}
