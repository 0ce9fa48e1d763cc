using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Network.Http;
using Server.Frame;

namespace Server.Accounts;

/// <summary>Signs players in: whoever knows a device's id plays as its guest.</summary>
public sealed class AccountService(AccountStore accounts, Sessions sessions, TimeProvider time)
{
    const int mostDevices = 5, longestName = 200;

    /// <summary>Everybody is asked for consent before the first sign-in.</summary>
    [Serves("/v4/gdpr")]
    public HttpResponse CheckConsent(HttpRequest request) => Answer(request, new() { ["gdpr_enabled"] = true });

    [Serves("/v3/auth")]
    public HttpResponse SignIn(HttpRequest request)
    {
        if (Read(request) is not { } login) return new(request, 400);
        if ((int?)(login["provider"] as JValue) != (int)ProviderType.Guest) return Refuse(request, 2, "Only guests can sign in here");
        if (!IsSigned(login)) return Refuse(request, 3, "The signature is wrong");
        string[] devices = login["device_id"]!.ToString().Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (devices.Length is 0 or > mostDevices || devices.Any(device => device.Length > longestName)) return Refuse(request, 4, "The device is not known by that");

        var account = accounts.Visit(devices);
        string authorization = RandomNumberGenerator.GetHexString(64, lowercase: true);
        sessions.Open(authorization, new(account.Id));
        return Answer(request, new ServerData(request.Uri.Authority, account, authorization, time.GetUtcNow().ToUnixTimeSeconds()).ToJson());
    }

    static bool IsSigned(JObject login)
    {
        var signed = new JObject { ["device_id"] = login["device_id"], ["guest_name"] = login["guest_name"] };
        string expected = GuestProviderMixin.CalculateSignature(signed, KinlaySettings.Config?.Guest.ClientToken), given = login["sig"]?.ToString() ?? "";
        return login["device_id"] != null && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(given));
    }

    static JObject? Read(HttpRequest request)
    {
        try
        {
            return Tools.JSONDeserialize<JObject>(request.Body?.AsText());
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static HttpResponse Answer(HttpRequest request, JObject reply) => new(request, 200, HttpBody.Json(reply.ToString(Formatting.None)));
    static HttpResponse Refuse(HttpRequest request, int code, string reason) => Answer(request, new() { ["error"] = new JObject { ["code"] = code, ["msg"] = reason } });
}
