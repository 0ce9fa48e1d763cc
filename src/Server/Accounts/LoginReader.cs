using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Server.Host;

namespace Server.Accounts;

/// <summary>
/// Checks what a client offers as proof of who it is. Each login is read only once, since a code is spent by that.
/// </summary>
public sealed class LoginReader(PracticeAccounts practiceAccounts, DeveloperMode developerMode)
{
    const int mostNames = 5, longestName = 200;

    public Login Read(JObject data)
    {
        if (!Enum.TryParse($"{data["provider"]}", out ProviderType provider)) throw new Refusal("There is no such provider");
        return provider switch
        {
            ProviderType.Guest => Named(provider, ReadDevices(data)),
            ProviderType.FakeSN => Named(provider, ReadPretended(data)),
            ProviderType.Google => ReadPractice(data, provider, tokenKey: "access_token"),
            ProviderType.AppleID => ReadPractice(data, provider, tokenKey: "token"),
            _ => throw new Refusal($"Nobody can sign in with {provider} here"),
        };
    }

    static Login Named(ProviderType provider, params string[] ids)
    {
        if (ids.Length is 0 or > mostNames || ids.Any(id => id.Length is 0 or > longestName))
            throw new Refusal("Nobody is known by that");
        return new(provider, [.. ids.Select(id => NameOf(provider, id))]);
    }

    /// <summary>
    /// No two providers share a name. Devices have always been kept by their bare ids,
    /// so only an id that could be taken for a provider's name gets the prefix.
    /// </summary>
    static string NameOf(ProviderType provider, string id) =>
        provider == ProviderType.Guest && !Enum.IsDefined(typeof(ProviderType), id.Split(':')[0]) ? id : $"{provider}:{id}";

    /// <summary>A code is exchanged for a token; a token stays what it is.</summary>
    Login ReadPractice(JObject data, ProviderType provider, string tokenKey)
    {
        string code = $"{data["code"]}", token = $"{data[tokenKey]}";
        long account = code.Length > 0 ? practiceAccounts.SpendCode(code) : practiceAccounts.ReadToken(token, provider);
        if (code.Length > 0) token = practiceAccounts.IssueToken(account, provider);
        var guests = SplitIds(data).Take(mostNames).Select(id => NameOf(ProviderType.Guest, id));
        return Named(provider, $"{account}") with { ProviderData = new() { [tokenKey] = token }, Guests = [.. guests] };
    }

    /// <summary>The fake network believes everybody.</summary>
    string ReadPretended(JObject data)
    {
        developerMode.Demand("The fake network");
        return $"{data["uid"]}";
    }

    /// <summary>Whoever knows a device's id plays as its guest.</summary>
    static string[] ReadDevices(JObject data)
    {
        var signed = new JObject { ["device_id"] = data["device_id"], ["guest_name"] = data["guest_name"] };
        string expected = GuestProviderMixin.CalculateSignature(signed, KinlaySettings.Config?.Guest.ClientToken);
        string given = data["sig"]?.ToString() ?? "";
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(given)))
            throw new Refusal("The signature is wrong");
        return SplitIds(data);
    }

    static string[] SplitIds(JObject data) => $"{data["device_id"]}".Split(',', StringSplitOptions.RemoveEmptyEntries);
}
